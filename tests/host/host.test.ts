import { setTimeout as pause } from 'node:timers/promises'
import { afterEach, expect, it, vi } from 'vitest'
import { onUnmounted } from 'vue'
import { startServices } from '../../services/server'
import { createHost, installStores, letCallsEnd, mountPlainHook } from './index'

const services = await startServices()
afterEach(() => services.heal())

function post(path: string) {
  return new Promise<unknown>((resolve, reject) => {
    uni.request({ url: `http://127.0.0.1:8700/services/store/${path}`, method: 'POST', success: ({ data }) => resolve(data), fail: reject })
  })
}

it('sends calls to the services and tells failures as the phone does', async () => {
  createHost({ services })
  expect(await post('/api/index/getconfig')).toMatchObject({ errno: '0' })
  services.fail('store', 'api/index/getconfig', { kind: 'cut' })
  await expect(post('api/index/getconfig')).rejects.toMatchObject({ errMsg: expect.stringContaining('request:fail') })
})

it('waits for calls that follow each other, but not for one that hangs', async () => {
  createHost({ services })
  services.fail('store', 'api/index/getconfig', { kind: 'hang' }, 1)
  const hanging = post('api/index/getconfig')
  await letCallsEnd()

  let answers = 0
  void (async () => {
    for (; answers < 100; answers++)
      await post('api/index/getconfig')
  })()
  await letCallsEnd()
  expect([answers, await Promise.race([hanging, 'no answer'])]).toEqual([100, 'no answer'])
})

it('is done with waiting before a slow answer comes, also on a busy machine', async () => {
  createHost({ services })
  services.fail('store', 'api/index/getconfig', { kind: 'slow', ms: 80 }, 1)
  setInterval(() => {
    for (const from = performance.now(); performance.now() < from + 10;);
  })
  const slow = post('api/index/getconfig')
  await letCallsEnd()
  expect(await Promise.race([slow, 'no answer'])).toBe('no answer')
})

const left: string[] = []

it('lets a test leave something behind', () => {
  vi.stubEnv('UNI_PLATFORM', 'mp-weixin')
  vi.stubGlobal('window', {})
  mountPlainHook(() => onUnmounted(() => setTimeout(() => left.push('what its component planned'), 10)))
})

it('begins without what the test before has left', async () => {
  await pause(20)
  expect([left, process.env.UNI_PLATFORM, typeof window]).toEqual([[], 'h5', 'undefined'])
})

it('refuses to push a tab page and keeps the stack', async () => {
  const host = createHost({ page: 'pages/index/index' })
  await expect(uni.navigateTo({ url: '/pages/cart/index' })).rejects.toMatchObject({ errMsg: expect.stringContaining('tabbar') })
  await uni.switchTab({ url: '/pages/cart/index' })
  expect(host.pages.stack.map(({ route }) => route)).toEqual(['pages/cart/index'])
})

it('gives a fresh app its stores, persisted ones from storage', async () => {
  const host = createHost()
  const { pinia } = await installStores()
  const { defineStore } = await import('pinia')
  const useCounter = defineStore('counter', { state: () => ({ count: 0 }), persist: true })
  useCounter(pinia).count = 3
  await vi.waitFor(() => expect(host.storage.get('counter')).toBe('{"count":3}'))
})
