import { openReplacement } from './page-not-found'

/** Tells a page from a link with a scheme. */
const PAGE = /^\/?[\w-]+\//

/** Opens what was named outside the app, which may be a page that is gone or is yet to come. */
export function openFromOutside(url: string, open: (url: string) => unknown) {
  const [address, query = ''] = url.split('?')
  const path = `/${address.replace(/^\//, '')}`
  if (!PAGE.test(address) || __uniRoutes.some(route => route.path === path || route.alias === path))
    return open(url)
  const pairs = query.split('&').filter(Boolean).map(pair => pair.split('='))
  return openReplacement({ path, query: Object.fromEntries(pairs) })
}
