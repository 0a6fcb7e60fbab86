import { expect } from 'vitest'
import { journey } from './journey'

const apps = new Set()

// At every try, or it would pass at the second.
journey.fails('fails on an error that it did not expect', async ({ app }) => {
  apps.add(app)
  await app.screen.evaluate(() => console.error('unexpected'))
})

journey('was tried again with an app of its own', () => {
  expect(apps.size).toBe(2)
})
