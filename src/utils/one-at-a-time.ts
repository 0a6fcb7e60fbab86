/** Runs one task at a time; one that comes while another runs is dropped and gives nothing. */
export function oneAtATime() {
  let isBusy = false

  return async <Result>(task: () => Promise<Result>) => {
    if (isBusy)
      return
    isBusy = true
    try {
      return await task()
    }
    finally {
      isBusy = false
    }
  }
}
