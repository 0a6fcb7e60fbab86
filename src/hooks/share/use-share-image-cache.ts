import { newestWanted } from '@/utils/late-answers'

/** Draws a page's share picture once, however often it is shared; `reset` forgets it when what it shows has changed. */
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

  /** The picture's file, or nothing when it can't be had; never fails. */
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
