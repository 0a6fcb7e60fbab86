import { existsSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { startServices } from '../../services/server'
import { allPages, createPhone, PACKAGE, subpackages } from './phone'

const services = await startServices()
const phone = createPhone(services)

beforeAll(() => phone.launch())
afterAll(() => services.stop())

/** Mistakes in the code among what the app logged: a page without its query may rightly complain. */
const mistakes = () => phone.errors.splice(0).flat().filter(error => /^(?:Type|Reference|Range|Syntax)Error/.test(String(error)))

it('launches and shows the store that the services name', async () => {
  await vi.waitFor(() => expect(phone.screen().text()).toContain('禾岚会展店'), 5000)
  expect(services.callsTo('api/store/search')).not.toEqual([])
  expect(phone.errors).toEqual([])
})

/** Of pages that show nothing without it. */
const QUERIES: Record<string, string> = { 'pages/common/webview': '?url=https%3A%2F%2Fsite.test%2F' }

it.each(allPages())('opens %s', async (page) => {
  phone.open(page + (QUERIES[page] ?? ''))
  await vi.waitFor(() => expect(phone.screen().text() + phone.screen().sources()).not.toBe(''))
  const packaged = phone.screen().sources().filter(source => source.startsWith('/static/'))
  expect(packaged.filter(source => !existsSync(join(PACKAGE, source)))).toEqual([])
  expect(mistakes()).toEqual([])
})

it('keeps each package below WeChat\'s two megabytes', () => {
  const roots = subpackages().map(({ root }) => root)
  const sizeOf = (folder: string): number => readdirSync(join(PACKAGE, folder), { withFileTypes: true })
    .filter(({ name }) => !roots.includes(join(folder, name)))
    .reduce((sum, entry) => sum + (entry.isDirectory() ? sizeOf(join(folder, entry.name)) : statSync(join(PACKAGE, folder, entry.name)).size), 0)

  for (const folder of ['', ...roots])
    expect(sizeOf(folder), folder || 'main package').toBeLessThan(2 * 1024 * 1024)
})
