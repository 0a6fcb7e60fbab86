/** Starts the steps in turn and waits for none; one that fails takes no other with it. */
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
