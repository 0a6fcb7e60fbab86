import { afterAll, expect, it, vi } from 'vitest'
import { startServices } from '../../services/server'
import { createHost, fire, logIn, mountHook } from '../../tests/host'

const services = await startServices()
afterAll(services.stop)

it('loads once the guest has logged in, and shows the next member nothing of the last one', async () => {
  createHost({ services })
  const { useLoaded } = await import('./use-loaded')
  const answers: ((answer: string) => void)[] = []
  const ask = vi.fn(() => new Promise<string>(resolve => answers.push(resolve)))
  const { result: page } = await mountHook(() => useLoaded(ask))
  const { useUserStore } = await import('@/store/modules/user')
  const enterAs = async (place: number) => {
    const { member_id, mobile, uid } = services.chain.members.all[place]
    await logIn(services, services.chain.members.all[place])
    useUserStore().updateUserInfo({ id: String(member_id), username: '', mobile, score: 0, avatar: '', uid })
  }

  await fire('load')
  expect([ask.mock.calls.length, page.hasFailed.value]).toEqual([0, true])

  await enterAs(0)
  await vi.waitFor(() => expect(ask).toHaveBeenCalled())
  const ofFirst = answers.at(-1)!
  await enterAs(1)
  await vi.waitFor(() => expect(answers.at(-1)).not.toBe(ofFirst))
  answers.at(-1)!('second')
  await vi.waitFor(() => expect(page.answer.value).toBe('second'))
  ofFirst('first')
  await new Promise(resolve => setTimeout(resolve))
  expect(page.answer.value).toBe('second')
})
