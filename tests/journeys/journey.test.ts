import { expect, it } from 'vitest'
import { journey } from './journey'

let tries = 0
let messages: string[] = []

journey.fails('fails on an error that it did not expect, also when its second try has none', async ({ app, task, onTestFinished }) => {
  onTestFinished(() => {
    messages = task.result?.errors?.map(({ message }) => message) ?? []
  })
  tries++
  if (tries === 1)
    await app.screen.evaluate(() => console.error('unexpected'))
})

it('failed for that error at both tries', () => {
  expect(tries).toBe(2)
  expect(messages).toEqual([expect.stringContaining('unexpected'), expect.stringContaining('unexpected')])
})
