import { OLD_PAGE_PATH_MAP } from '@/constants/old-pages'

export interface PageAddress {
  path: string
  query?: Record<string, string>
}

/** Pages of the former mini program, and the tab pages that have replaced them. */
const TABS = [
  { old: 'pages/memberPay/index', tab: '/pages/member-pay/index' },
  { old: 'pages/user_center/index', tab: '/pages/user-center/index' },
  { old: 'pages/memberCard/memberCardIndex', tab: '/pages/user-center/index' },
]

/** Returns the URL of the page that has replaced one of the former mini program; nothing for any other page. */
export function findNewPage({ path, query = {} }: PageAddress): { url: string, isTab: boolean } | undefined {
  const route = path.replace(/^\//, '')
  const tab = tabOf(route, query)
  if (tab)
    return { url: tab, isTab: true }

  const page = OLD_PAGE_PATH_MAP.get(route)
  if (!page)
    return undefined
  // The query's values stay as they came, because encoding them again would change them.
  const pairs = Object.entries(renamed(route, query)).map(([key, value]) => `${key}=${value}`)
  return { url: `/${page}?${pairs.join('&')}`, isTab: false }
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
