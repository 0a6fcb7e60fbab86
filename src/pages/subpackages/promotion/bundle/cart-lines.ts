/** What the cart held of the promotion when it opened the page; a link may hold anything. */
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
