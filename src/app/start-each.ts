/** Starts the steps in turn, without waiting for any to end. If one fails, the others still run. */
export function startEach(steps: (() => unknown)[]) {
  steps.forEach(async (step) => {
    try {
      await step()
    }
    catch (error) {
      console.error(error)
    }
  })
}
