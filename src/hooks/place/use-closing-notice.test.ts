import { beforeEach, expect, it, vi } from 'vitest'
import { createHost, mountHook, openServices, passTime } from '../../../tests/host'

const services = await openServices()
const CALL = 'api/store/closingNotice'
const MINUTE = 60_000

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
})

const calls = () => services.callsTo(CALL).length

function answer(close_notice: string) {
  services.heal()
  services.fail('store', CALL, { kind: 'answer', data: { close_notice } })
}

async function openPage(notice: string) {
  answer(notice)
  createHost({ services })
  const { ref } = await import('vue')
  const { useClosingNotice } = await import('./use-closing-notice')
  const { useStoreStore } = await import('@/store/modules/store')
  const isShown = ref(true)
  const { result } = await mountHook(() => useClosingNotice(isShown))
  expect(calls()).toBe(0)

  useStoreStore().setCurrentStore({ store_id: '1001', name: '', is_deliverable: true, delivery_type_list: [{ delivery_type: 1, name: '' }] })
  await passTime(0)
  return { ...result, isShown }
}

it('counts the minutes down and asks again once when they are over', async () => {
  const { closeNotice } = await openPage('还有15 分钟打烊，配送需30分钟')
  await passTime(3 * MINUTE + 20_000)
  expect(closeNotice.value).toBe('还有12分钟打烊，配送需30分钟')

  answer('还有0分钟打烊')
  expect(calls()).toBe(1)
  await passTime(12 * MINUTE)
  expect(closeNotice.value).toBe('还有0分钟打烊')
  await passTime(5 * MINUTE)
  expect(calls()).toBe(2)
})

it('counts each answer from its own minutes', async () => {
  const { closeNotice } = await openPage('还有1分钟打烊')
  await passTime(MINUTE)
  expect(closeNotice.value).toBe('还有1分钟打烊')
  await passTime(MINUTE)
  expect(calls()).toBe(3)
})

it('rests while the page is hidden and asks again when it is back', async () => {
  const { closeNotice, isShown } = await openPage('还有2分钟打烊')
  isShown.value = false
  await passTime(5 * MINUTE)
  expect(calls()).toBe(1)

  answer('门店已打烊')
  isShown.value = true
  await passTime(0)
  expect(closeNotice.value).toBe('门店已打烊')
  expect(calls()).toBe(2)
})
