import { OLD_PAGE_PATH_MAP } from '@/constants/old-pages'
import { captureWithTags } from '@/utils/report'

export interface MissingPage {
  path: string
  query?: Record<string, string>
}

/** Where links of the former mini program lead that have no page of their own any more. */
const TABS = [
  { old: 'pages/memberPay/index', tab: '/pages/member-pay/index' },
  { old: 'pages/user_center/index', tab: '/pages/user-center/index' },
  { old: 'pages/memberCard/memberCardIndex', tab: '/pages/user-center/index' },
]

/** Tells a page from a link with a scheme, and from any other text. */
const PAGE = /^\/?[\w-]+\//

/** The host tells of a missing page that the app was opened with; one that a tap leads to only fails to open. */
export function followMissingPages() {
  const interceptor = {
    invoke(call: UniApp.NavigateToOptions) {
      const { fail } = call
      call.fail = (error) => {
        fail?.(error)
        if (error.errMsg.includes('is not found'))
          leaveMissingPage(String(call.url))
      }
    },
  }
  for (const call of ['navigateTo', 'redirectTo'])
    uni.addInterceptor(call, interceptor)
}

function leaveMissingPage(url: string) {
  const [path, query = ''] = url.split('?')
  if (!PAGE.test(path))
    return
  const pairs = query.split('&').filter(Boolean).map((pair) => {
    const [key, ...value] = pair.split('=')
    return [key, value.join('=')]
  })
  openReplacement({ path, query: Object.fromEntries(pairs) })
}

/** Opens the page that replaced a missing one, or the home page. */
export async function openReplacement({ path, query = {} }: MissingPage) {
  const route = path.replace(/^\//, '')
  const tab = tabOf(route, query)
  if (tab)
    return uni.switchTab({ url: tab })

  const page = OLD_PAGE_PATH_MAP.get(route)
  if (!page) {
    captureWithTags(new Error(`No mapping found for old page path: ${route}`), { old_path: route })
    return uni.reLaunch({ url: '/pages/index/index' })
  }
  // The query stands as the host gave it; encoding it again would change it.
  const pairs = Object.entries(renamed(route, query)).map(([key, value]) => `${key}=${value}`)
  // A new page that is missing itself comes back here.
  return uni.redirectTo({ url: `/${page}?${pairs.join('&')}` }).catch(() => {})
}

function tabOf(route: string, query: Record<string, string>) {
  if (route.includes('pages/shop/productsListIndex') && !Object.keys(query).length)
    return '/pages/products/index'
  return TABS.find(({ old }) => route.includes(old))?.tab
}

function renamed(route: string, query: Record<string, string>) {
  if (!route.includes('subpackages/order/orderDetail'))
    return query
  const { order_id, order_type } = query
  return {
    ...query,
    ...!query.orderId && order_id && { orderId: order_id },
    ...!query.orderType && order_type && { orderType: order_type },
  }
}
