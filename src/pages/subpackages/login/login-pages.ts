import { closePages, openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

const FOLDER = 'pages/subpackages/login'
const BIND_PAGE = `${FOLDER}/bind-mobile/index`

/** What the SMS code is typed in for. */
export enum InputCodeMode {
  LOGIN = 0,
  BIND_MOBILE = 1,
}

/** The login pages on top of the stack, without those below another page. */
function countLoginPages() {
  const routes = getCurrentPages().map(({ route = '' }) => route).reverse()
  const opener = routes.findIndex(route => !route.includes(FOLDER))
  return opener < 0 ? routes.length : opener
}

/** Returns to the page that asked for the login; does nothing when the user has left the login already. */
export function closeLoginPages() {
  const delta = countLoginPages()
  if (delta)
    closePages(delta)
}

/** An answer that comes late opens nothing over the page that the user has gone on to. */
export function openCodePage(mobile: string, mode = InputCodeMode.LOGIN) {
  if (countLoginPages())
    openPage(pageUrl(`/${FOLDER}/input-code/index`, { mobile, type: mode || undefined }))
}

/** For an account of another service that has no mobile number here yet. */
export function openBindPage(mode: 'wechat' | 'apple') {
  const [top] = getCurrentPages().slice(-1)
  if (countLoginPages() && top.route !== BIND_PAGE)
    openPage(pageUrl(`/${BIND_PAGE}`, { type: 'new', mode }))
}
