import { expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { createHost, fire, letCallsEnd, mountHook, openServices } from '../../../../../tests/host'

const services = await openServices()
const DECODE = 'api/voucher/scenedecode'

async function openPage(query: object) {
  createHost({ services })
  const { useFriendToken } = await import('./use-friend-token')
  const { result } = await mountHook(() => useFriendToken('DECODEBOOSTSHARE'))
  await fire('load', query)
  await letCallsEnd()
  return result
}

it.each([
  { query: { scene: 'DECODEBOOSTSHARE_9001', token: 'other' }, token: 'packet-9001' },
  { query: { scene: 'POSTER_1', token: 'packet-9002' }, token: 'packet-9002' },
])('takes the token of $query', async ({ query, token }) => {
  expect((await openPage(query)).token.value).toBe(token)
})

it('still knows what a scanned code stands for after the friend has logged in', async () => {
  const { token } = await openPage({ scene: 'DECODEBOOSTSHARE_9001' })
  const changes = vi.fn()
  watch(token, changes, { flush: 'sync' })
  const { loginNews } = await import('@/store/login-news')
  await loginNews.loggedIn.tell('wechat')
  await letCallsEnd()
  expect(changes).not.toHaveBeenCalled()
})

it('reads a code again that got no answer', async () => {
  services.fail('store', DECODE, { kind: 'refusal', errno: '1', errmsg: '' }, 1)
  const { token, codeState, readCode } = await openPage({ scene: 'DECODEBOOSTSHARE_9001' })
  expect([token.value, codeState.value]).toEqual(['', 'error'])
  await readCode()
  expect([token.value, codeState.value]).toEqual(['packet-9001', undefined])
})
