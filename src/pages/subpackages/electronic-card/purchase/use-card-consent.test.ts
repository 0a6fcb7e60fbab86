import { expect, it, vi } from 'vitest'
import { createHost } from '../../../../../tests/host'

async function start() {
  const { ui } = createHost()
  const { useCardConsent } = await import('./use-card-consent')
  const askToAgree = vi.fn()
  return { ...useCardConsent(askToAgree), askToAgree, buy: vi.fn(), ui }
}

it('buys as soon as the rules are accepted on the way', async () => {
  const { withConsent, agree, isTicked, askToAgree, buy } = await start()
  withConsent(buy)
  expect([askToAgree, buy].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  agree()
  withConsent(buy)
  expect([isTicked.value, askToAgree.mock.calls.length, buy.mock.calls.length]).toEqual([true, 1, 2])
})

it('buys nothing for a tick, also after a purchase that was given up', async () => {
  const { withConsent, toggle, agree, isTicked, buy } = await start()
  withConsent(buy)
  toggle()
  agree()
  expect([isTicked.value, buy.mock.calls.length]).toEqual([true, 0])
})

it('remembers who has read the rules until the sheet closes', async () => {
  const { withConsent, toggle, agree, forget, isTicked, askToAgree, buy, ui } = await start()
  toggle()
  agree()
  toggle()
  withConsent(buy)
  expect([isTicked.value, buy.mock.calls.length]).toEqual([false, 0])
  await vi.waitFor(() => expect(ui.toasts[0]?.title.replace('\n', '')).toBe('请先阅读并勾选同意电子礼卡章程'))
  toggle()
  expect([isTicked.value, askToAgree.mock.calls.length]).toEqual([true, 1])
  forget()
  toggle()
  expect([isTicked.value, askToAgree.mock.calls.length]).toEqual([false, 2])
})
