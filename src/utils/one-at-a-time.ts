import { shallowReactive } from 'vue'

/** Runs one task at a time for each `subject`. A task that comes while another runs is dropped and returns nothing. */
export function oneAtATime() {
  const busy = shallowReactive(new Set<string>())

  async function run<Result>(subject: string, task: () => Promise<Result>) {
    if (busy.has(subject))
      return
    busy.add(subject)
    try {
      return await task()
    }
    finally {
      busy.delete(subject)
    }
  }

  return Object.assign(run, { isBusy: (subject: string) => busy.has(subject) })
}
