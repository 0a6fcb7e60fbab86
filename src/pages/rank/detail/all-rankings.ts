import { throttle } from 'es-toolkit'
import { closePages, openPage } from '@/utils/navigation'

const LIST_PAGE = 'pages/rank/index'
const TAP_INTERVAL = 300

/** Leads to the page of all rankings: back to it if it is open below. */
export const openAllRankings = throttle(() => {
  const pages = getCurrentPages()
  const index = pages.findIndex(({ route }) => route?.startsWith(LIST_PAGE))
  if (index < 0)
    return openPage(`/${LIST_PAGE}`)
  closePages(pages.length - 1 - index)
}, TAP_INTERVAL, { edges: ['leading'] })
