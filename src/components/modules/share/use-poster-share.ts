import { queueToast } from '@/constants/common'
import { isApp } from '@/platform/build'
import { isWechatInstalled, openPictureMenu } from '@/platform/wechat'
import { getTopPage } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { stillWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { shareImageToMoments } from '@/utils/wechat-share'

interface Poster {
  posterImg?: string
  /** Empty while the code is loading, or when that has failed. */
  miniCodeImg: string
}

interface PosterUse {
  /** Called with the picture's path, instead of sharing the picture in WeChat's Moments. */
  show?: (path: string) => unknown
  /** Called after each attempt to draw and share the poster, with the error if it failed. */
  onEnd?: (error?: unknown) => void
}

const DRAWING_TIME = 15_000
const TOO_SLOW = '生成超时'

const shareToMoments = (path: string) => isApp ? shareImageToMoments(path) : openPictureMenu(path)

/** Returns a function that draws a poster with the mini program's code, by default to share it in WeChat's Moments. */
export function usePosterShare(poster: Poster, draw: () => Promise<string | undefined>, onCodeMissing: () => void, { show, onEnd }: PosterUse = {}) {
  const once = oneAtATime()

  async function make() {
    if (!poster.posterImg)
      throw new Error('海报获取失败')
    const path = await inTime(draw(), DRAWING_TIME, TOO_SLOW)
    if (!path)
      throw new Error('海报生成失败')
    return path
  }

  return () => once('share', async () => {
    if (!poster.miniCodeImg) {
      queueToast('小程序码生成中，请稍后再试')
      return onCodeMissing()
    }
    if (!show && !isWechatInstalled())
      return queueToast('请先安装微信客户端')
    const isHere = stillWanted(getTopPage)
    try {
      const path = await whileLoading(make, '图片生成中..', { mask: true })
      if (isHere())
        await (show ?? shareToMoments)(path)
      onEnd?.()
    }
    catch (error) {
      console.error('图片生成失败：', error)
      queueToast(error instanceof Error && error.message === TOO_SLOW ? '生成超时，请重试' : '图片生成失败，请稍后再试')
      onEnd?.(error)
    }
  })
}
