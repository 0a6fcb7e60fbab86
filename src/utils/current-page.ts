/** Route of the page on top; none while no page is open. */
export function getCurrentRoute() {
  const pages = getCurrentPages()
  return pages[pages.length - 1]?.route
}
