import { TRACK_PAGE_TITLES } from '@/constants/track-page-titles'
import { listPages, PAGES_CONFIG } from '../../../pages.config'
import { blankSecretsInUrl } from '../report/secrets'
import { readStored, writeStored } from './storage'

interface OpenPage {
  route?: string
  $page?: { fullPath: string }
}

interface PageInfoCache {
  currentRoute: string
  currentTitle: string
  prevRoute: string
  timestamp: number
}

const HISTORY_KEY = '__page_info_cache__'

const tableTitles = new Map(listPages(PAGES_CONFIG).map(({ path, style }) => [path, style?.navigationBarTitleText]))

/** The last two pages that events came from. Kept here, because the page stack forgets them when the tab changes. */
let history: PageInfoCache | undefined

/** Returns the current page and the one before it, in the fields of an event. */
export function visitPage() {
  const pages = getOpenPages()
  const current = pages[pages.length - 1]
  const route = current?.route ?? ''
  const page_title = TRACK_PAGE_TITLES[route] ?? tableTitles.get(route) ?? ''
  const refer_page = pages[pages.length - 2]?.route ?? getPreviousRoute(route)
  remember(route, page_title)
  return { route, page: blankSecretsInUrl(current?.$page?.fullPath ?? ''), page_title, refer_page }
}

function getOpenPages(): OpenPage[] {
  try {
    return getCurrentPages()
  }
  catch (error) {
    console.error('获取当前页面失败:', error)
    return []
  }
}

function getHistory() {
  history ??= {
    currentRoute: '',
    currentTitle: '',
    prevRoute: '',
    timestamp: 0,
    ...readStored<Partial<PageInfoCache>>(HISTORY_KEY, '恢复页面缓存失败:'),
  }
  return history
}

function getPreviousRoute(route: string) {
  const { currentRoute, prevRoute } = getHistory()
  return currentRoute === route ? prevRoute : currentRoute
}

/**
 * Also remembers that no page is open yet. Otherwise the first page after a start would seem to follow the last one of
 * the previous run.
 */
function remember(route: string, title: string) {
  const { currentRoute } = getHistory()
  if (route === currentRoute)
    return
  history = { currentRoute: route, currentTitle: title, prevRoute: currentRoute, timestamp: Date.now() }
  writeStored(HISTORY_KEY, history, '保存页面缓存失败:')
}
