import { throttle } from 'es-toolkit'
import { closePages, openPage } from '@/utils/navigation'

const LIST_PAGE = 'pages/rank/index'
const TAP_INTERVAL = 300

/** Opens the page with all rankings, or goes back to it if it is open below this page. */
export const openAllRankings = throttle(() => {
  const pages = getCurrentPages()
  const index = pages.findIndex(({ route }) => route?.startsWith(LIST_PAGE))
  if (index < 0)
    return openPage(`/${LIST_PAGE}`)
  closePages(pages.length - 1 - index)
}, TAP_INTERVAL, { edges: ['leading'] })
