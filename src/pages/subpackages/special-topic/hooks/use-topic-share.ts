import type { TopicInfo } from '@/api/topics'
import { computed } from 'vue'
import { queueToast } from '@/constants/common'
import { captureScreen } from '@/platform/screen-capture'
import { getTopPage } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { stillWanted } from '@/utils/late-answers'
import { getNavBarHeight, getStatusBarHeight, getWindowInfo } from '@/utils/layout'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'
import { shareMiniProgramToChat } from '@/utils/wechat-share'

/** An old address of this page, which older versions of the mini program know too. */
const SHARED_PAGE = '/pages/special_column/entry'
const QUALITY = 90
const CAPTURE_TIMEOUT = 5000

interface Shared {
  getTopic: () => TopicInfo | undefined
  /** The options with which a link opens the page as it is now. */
  getOptions: () => Readonly<Record<string, string | undefined>>
  getScrollTop: () => number
}

/** Shares a topic as a card in WeChat. */
export function useTopicShare({ getTopic, getOptions, getScrollTop }: Shared) {
  const once = oneAtATime()

  const card = computed(() => ({
    title: getTopic()?.name?.trim() || '专题活动',
    path: pageUrl(SHARED_PAGE, Object.fromEntries(Object.entries(getOptions()).filter(([, value]) => value))),
    imageUrl: getTopic()?.share_pic_url?.trim() || undefined,
  }))

  /** Returns which part of the screen becomes the card's picture: the top of the page, without its navigation bar. */
  function getRegion() {
    const { windowWidth, windowHeight } = getWindowInfo()
    const top = Math.min(Math.max(Math.floor(getStatusBarHeight() + getNavBarHeight()), 0), windowHeight - 1)
    const height = Math.min(Math.floor(windowWidth * 4 / 5), windowHeight - top)
    return { windowWidth, left: 0, top, width: windowWidth, height, quality: QUALITY }
  }

  const scrollTo = (scrollTop: number) => Promise.resolve(uni.pageScrollTo({ scrollTop, duration: 0 })).catch(() => {})

  async function capture(isHere: () => boolean) {
    const place = getScrollTop()
    if (place)
      await scrollTo(0)
    try {
      return await whileLoading(() => inTime(captureScreen(getRegion()), CAPTURE_TIMEOUT, '截屏超时'), '图片生成中..')
    }
    catch (error) {
      console.error('截图生成分享图失败:', error)
    }
    finally {
      if (place && isHere())
        scrollTo(place)
    }
  }

  const share = () => once('share', async () => {
    const isHere = stillWanted(getTopPage)
    const { title, path, imageUrl = await capture(isHere) } = card.value
    if (!isHere())
      return
    if (!imageUrl)
      return queueToast('分享图片生成失败，请稍后再试')
    await shareMiniProgramToChat({ title, path, imageUrl })
  })

  return { card, share }
}
