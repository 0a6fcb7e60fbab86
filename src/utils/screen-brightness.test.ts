import { beforeEach, expect, it, vi } from 'vitest'

const screen = vi.hoisted(() => ({ value: 0.3, answers: [] as (() => void)[] }))

vi.mock('@/platform/brightness', () => ({
  readBrightness: () => new Promise((resolve) => {
    const { value } = screen
    screen.answers.push(() => resolve(value))
  }),
  setBrightness: async (value: number) => void (screen.value = value),
}))

async function answer() {
  screen.answers.splice(0).forEach(resolve => resolve())
  await new Promise(resolve => setTimeout(resolve))
}

beforeEach(() => {
  vi.resetModules()
  Object.assign(screen, { value: 0.3, answers: [] })
})

it('lights the screen up while it is shown, each time from what the customer has chosen by then', async () => {
  const { brightenScreen, restoreBrightness } = await import('./screen-brightness')
  for (const chosen of [0.3, 0.7]) {
    screen.value = chosen
    brightenScreen()
    brightenScreen()
    await answer()
    expect(screen.value).toBe(1)
    brightenScreen()
    await restoreBrightness()
    expect(screen.value).toBe(chosen)
  }
})

it('leaves the screen alone when the page was left before the phone had answered', async () => {
  const { brightenScreen, restoreBrightness } = await import('./screen-brightness')
  brightenScreen()
  restoreBrightness()
  await answer()
  expect(screen.value).toBe(0.3)

  brightenScreen()
  restoreBrightness()
  brightenScreen()
  await answer()
  expect(screen.value).toBe(1)
  await restoreBrightness()
  expect(screen.value).toBe(0.3)
})
