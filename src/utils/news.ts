/**
 * For a module that has something to tell and need not know whom it concerns. Listeners follow in the order in which
 * they came, each after the one before; one that fails takes no other with it.
 */
export function createNews<Content = void>() {
  const listeners = new Set<(content: Content) => unknown>()

  /** Settles when the last listener is through. */
  async function tell(content: Content) {
    for (const follow of listeners) {
      try {
        await follow(content)
      }
      catch (error) {
        console.error(error)
      }
    }
  }

  return { listen: (follow: (content: Content) => unknown) => void listeners.add(follow), tell }
}
