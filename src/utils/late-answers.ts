/** Something that a question is about: who shops, the open tab, what stands in the search bar. */
type Subject = () => unknown

/**
 * For an answer that may come late. Call it with the question: what it gives tells later whether all that the
 * question is about is still the same. `getCustomer` and `getShoppingContext` are the usual subjects.
 */
export function stillWanted(...subjects: Subject[]) {
  const asked = subjects.map(read => read())
  return () => subjects.every((read, place) => Object.is(read(), asked[place]))
}

/** The same for questions that replace each other: only the newest one's answer is wanted. */
export function newestWanted(...subjects: Subject[]) {
  let questions = 0
  return () => {
    questions++
    return stillWanted(() => questions, ...subjects)
  }
}
