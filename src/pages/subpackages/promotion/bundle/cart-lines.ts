/** Reads the lines that the cart has put into the page's link. Returns none if the link is not valid. */
export function readCartLines(text = '[]'): unknown[] {
  try {
    const lines: unknown = JSON.parse(text)
    return Array.isArray(lines) ? lines : []
  }
  catch (error) {
    console.error(error)
    return []
  }
}
