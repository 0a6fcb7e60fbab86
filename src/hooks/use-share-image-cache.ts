/** Draws a page's share picture once, however often it is shared; `reset` forgets it when what it shows has changed. */
export function useShareImageCache(draw: () => Promise<string | undefined>) {
  let picture: string | undefined
  let drawing: Promise<string | undefined> | undefined
  let generation = 0

  async function run(own: number) {
    try {
      const drawn = await draw()
      if (own !== generation)
        return
      picture = drawn
      return drawn
    }
    catch (error) {
      console.error('分享图片生成失败:', error)
    }
    finally {
      if (own === generation)
        drawing = undefined
    }
  }

  /** The picture's file, or nothing when it can't be had; never fails. */
  async function build(): Promise<string | undefined> {
    if (picture)
      return picture
    drawing ??= run(++generation)
    return drawing
  }

  function reset() {
    generation++
    picture = undefined
    drawing = undefined
  }

  return { build, reset }
}
