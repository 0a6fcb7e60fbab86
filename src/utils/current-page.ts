/** The page that the customer sees; none while no page is open. */
export function getTopPage() {
  const pages = getCurrentPages()
  return pages.length ? pages[pages.length - 1] : undefined
}

export const getCurrentRoute = () => getTopPage()?.route
