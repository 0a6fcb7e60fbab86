import type { App } from './app'
import { expect, it } from 'vitest'
import { journey } from './journey'

const FAULTS: Record<string, (app: App) => unknown> = {
  'a line in the error log': app => app.screen.evaluate(() => console.error('unexpected')),
  'an exception that breaks it off': async ({ screen }) => {
    const [fault] = await Promise.all([screen.waitForEvent('pageerror'), screen.evaluate(() => void setTimeout(() => {
      throw new Error('unexpected')
    }))])
    throw fault
  },
}
const apps = new Set()
let reason = ''

for (const [name, bringAbout] of Object.entries(FAULTS)) {
  journey.fails(`fails on ${name}, also when its second try has none`, async ({ app, task, onTestFinished }) => {
    onTestFinished(() => {
      reason = String(task.result?.errors?.at(-1)?.actual)
    })
    apps.add(app)
    if (!task.result?.retryCount)
      await bringAbout(app)
  })

  it('failed for that at both tries, each with an app of its own', () => {
    expect(apps.size).toBe(2)
    expect(reason).toContain('unexpected')
    apps.clear()
  })
}
