/**
 * Lets a module tell others something without knowing them. The listeners are called in the order in which they were
 * added, each after the one before has finished. If one fails, the others are still called.
 */
export function createNews<Content = void>() {
  const listeners = new Set<(content: Content) => unknown>()

  /** Resolves when the last listener has finished. */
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
