import { newestWanted } from '@/utils/late-answers'

/** Draws a page's share picture only once, however often it is shared. Call `reset` when its content has changed. */
export function useShareImageCache(draw: () => Promise<string | undefined>) {
  let picture: string | undefined
  let drawing: Promise<string | undefined> | undefined
  const start = newestWanted()

  async function run() {
    const isWanted = start()
    try {
      const drawn = await draw()
      if (!isWanted())
        return
      picture = drawn
      return drawn
    }
    catch (error) {
      console.error('分享图片生成失败:', error)
    }
    finally {
      if (isWanted())
        drawing = undefined
    }
  }

  /** Returns the picture's file, or nothing if it can't be drawn or its content has changed since. Never rejects. */
  async function build(): Promise<string | undefined> {
    if (picture)
      return picture
    drawing ??= run()
    return drawing
  }

  function reset() {
    start()
    picture = undefined
    drawing = undefined
  }

  return { build, reset }
}
