import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

const NOW = new Date('2026-03-01T12:00:00').getTime()

async function open(stored: Record<string, unknown> = {}) {
  vi.useFakeTimers({ toFake: ['Date'], now: NOW })
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  const host = createHost({ storage: new Map(Object.entries(stored)) })
  return { host, errors, ...await import('./storage') }
}

it('keeps a value until its time has run out', async () => {
  const { storage, host } = await open()
  await storage.set('short', { a: [1] }, 1000)
  await storage.set('long', false)

  vi.setSystemTime(NOW + 1000)
  expect(await storage.get('short')).toEqual({ a: [1] })
  vi.setSystemTime(NOW + 1001)
  expect([await storage.has('short'), await storage.get('short', 'gone'), await storage.has('short')]).toEqual([true, 'gone', false])
  vi.setSystemTime(NOW * 2)
  expect(await storage.get('long', true)).toBe(false)
  expect(host.storage.get('long')).toBe('{"value":false,"expire":null}')
})

it.each([
  ['missing', {}, []],
  ['empty', { key: '' }, []],
  ['no JSON', { key: '{"value":' }, ['获取缓存失败:']],
  ['no record', { key: 'null' }, ['获取缓存失败:']],
  ['a record of something else', { key: '{"token":"x"}' }, []],
])('answers the default for a key that is %s', async (_, stored, logged) => {
  const { storage, errors } = await open(stored)
  expect([await storage.get('key'), await storage.get('key', 7)]).toEqual([null, 7])
  expect([...new Set(errors.mock.calls.map(([text]) => text))]).toEqual(logged)
})

it('rejects nothing when the phone refuses', async () => {
  const { storage, errors } = await open()
  const refuse = () => Promise.reject(new Error('disk full'))
  Object.assign(uni, { getStorage: refuse, setStorage: refuse, removeStorage: refuse })
  expect([await storage.get('key', 1), await storage.has('key'), await storage.set('key', 1), await storage.remove('key')])
    .toEqual([1, false, undefined, undefined])
  expect(errors.mock.calls.map(([text]) => text)).toEqual(['获取缓存失败:', '检查缓存是否存在失败:', '设置缓存失败:', '删除缓存失败:'])
})
