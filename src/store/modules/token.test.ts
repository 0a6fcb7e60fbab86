import type { TokenNeed } from './token'
import { expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../../tests/host'

const HOUR = 3600
const DAY = 24 * HOUR

it.each<[name: string, storedAt: string, lifetimes: [token: number, refreshToken: number], need: TokenNeed]>([
  ['is good on the day it came', '2026-03-10 00:01', [2 * DAY, 30 * DAY], 'nothing'],
  ['is renewed on the next day, though it would last', '2026-03-09 23:59', [2 * DAY, 30 * DAY], 'refresh'],
  ['is renewed when it has run out', '2026-03-10 08:00', [2 * HOUR, 30 * DAY], 'refresh'],
  ['outlives a refresh token that has run out', '2026-03-10 08:00', [DAY, HOUR], 'nothing'],
  ['needs a new login when both have run out', '2026-03-10 08:00', [HOUR, HOUR], 'login'],
  ['is left alone when no lifetime is known', '2026-03-10 08:00', [0, 0], 'nothing'],
])('a token %s', async (_, storedAt, lifetimes, need) => {
  createHost()
  await installStores()
  const { useTokenStore } = await import('./token')
  const tokens = useTokenStore()
  expect(tokens.getNeed(true)).toBe('nothing')

  vi.useFakeTimers({ now: new Date(storedAt) })
  tokens.setToken('Bearer a', 'b')
  tokens.setTokenExpireTime(...lifetimes)
  expect(tokens.refreshTokenExpireTime).toBe(lifetimes[1] ? Date.now() + lifetimes[1] * 1000 : null)

  vi.setSystemTime(new Date('2026-03-10 12:00'))
  expect(tokens.getNeed()).toBe(need)
  expect(tokens.getNeed(true)).toBe('refresh')
})
