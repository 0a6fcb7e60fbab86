/** Reads something that a request depends on, such as the customer, the open tab or the text in the search bar. */
type Subject = () => unknown

/**
 * For an answer that may come late. To be called when the request is sent. Returns a function that tells later whether
 * all subjects are still the same. The usual subjects are `getCustomer` and `getShoppingContext`.
 */
export function stillWanted(...subjects: Subject[]) {
  const asked = subjects.map(read => read())
  return () => subjects.every((read, place) => Object.is(read(), asked[place]))
}

/**
 * Like `stillWanted`, for requests that replace each other: only the answer to the newest one is wanted. The returned
 * function has to be called for each request.
 */
export function newestWanted(...subjects: Subject[]) {
  let questions = 0
  return () => {
    questions++
    return stillWanted(() => questions, ...subjects)
  }
}
