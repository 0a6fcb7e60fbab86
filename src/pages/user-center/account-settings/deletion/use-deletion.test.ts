import { expect, it, vi } from 'vitest'
import { createHost, fire, installStores, logIn, mountPlainHook, openServices, passTime } from '../../../../../tests/host'

const FOLDER = 'pages/user-center/account-settings'
const CODE_TO_DELETE = 21

const services = await openServices()

/** Opens the last page before the deletion, with a valid code. */
async function openDeletion() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  const { members, sms } = services.chain
  const [next] = members.all
  const mobile = '13900000021'
  const { member } = members.join(mobile)
  const { pages, storage, ui } = createHost({ services, page: `${FOLDER}/index` })
  await uni.navigateTo({ url: `/${FOLDER}/delete-account` })
  await uni.navigateTo({ url: `/${FOLDER}/confirm-deletion` })
  await installStores()
  await logIn(services, member)
  storage.set('searchWords', '["番茄"]')

  sms.send(mobile, CODE_TO_DELETE)
  const { handOverProof } = await import('./deletion')
  handOverProof({ mobile, code: sms.codeFor(mobile, CODE_TO_DELETE)! })
  const { useDeletion } = await import('./use-deletion')
  const { result: { confirm }, unmount } = mountPlainHook(useDeletion)
  return { confirm, unmount, members, next, member, pages, storage, ui }
}

it('says farewell without a login page over it, though a call of the former login is refused meanwhile', async () => {
  const { confirm, pages } = await openDeletion()
  const { getMyInfo } = await import('@/api/user-centre')
  const { reLaunch } = uni
  Object.assign(uni, { reLaunch: async (options: UniNamespace.ReLaunchOptions) => {
    await reLaunch(options)
    await getMyInfo().catch(() => {})
  } })
  await confirm()
  await passTime(1000)
  expect(pages.stack.map(({ route }) => route)).toEqual([`${FOLDER}/deletion-complete`])
})

it('leaves nothing of who may have been deleted by a call that the phone sent twice', async () => {
  const { confirm, storage } = await openDeletion()
  services.fail('user-centre', 'api/user/cancelmembership', { kind: 'status', status: 401 }, 1)
  await confirm()
  await passTime(1000)
  expect(storage.has('searchWords')).toBe(false)
})

it.each([
  { failure: { kind: 'lost' }, isTokenInvalid: true, title: '账号可能已注销' },
  { failure: { kind: 'lost' }, isTokenInvalid: false, title: '账号可能已注销' },
  { failure: { kind: 'cut' }, isTokenInvalid: false, title: undefined },
  { failure: { kind: 'refusal', errno: '500', errmsg: '您有未完成的订单' }, isTokenInvalid: true, title: undefined },
] as const)('tells who got a $failure.kind answer that the account may be gone only if it may, also when the login ends on another page', async ({ failure, isTokenInvalid, title }) => {
  const { confirm, unmount, ui } = await openDeletion()
  services.fail('user-centre', 'api/user/cancelmembership', failure, 1)
  await confirm()
  unmount()
  const { useUserStore } = await import('@/store/modules/user')
  await useUserStore().logout({ isTokenInvalid })
  await passTime(0)
  expect(ui.modals.at(-1)?.title).toBe(title)
})

it('tells who has come back and deleted the account after all of no missing answer', async () => {
  const { confirm, unmount, member, ui } = await openDeletion()
  services.fail('user-centre', 'api/user/cancelmembership', { kind: 'cut' }, 1)
  await confirm()
  unmount()
  const { mobile } = member
  services.chain.sms.send(mobile, CODE_TO_DELETE)
  const { handOverProof } = await import('./deletion')
  handOverProof({ mobile, code: services.chain.sms.codeFor(mobile, CODE_TO_DELETE)! })
  const { useDeletion } = await import('./use-deletion')
  await mountPlainHook(useDeletion).result.confirm()
  await passTime(1000)
  expect(services.chain.members.all).not.toContain(member)
  expect(ui.modals).toEqual([])
})

it('tells who has come back without a code that the account may be gone', async () => {
  const { confirm, unmount, ui } = await openDeletion()
  services.fail('user-centre', 'api/user/cancelmembership', { kind: 'lost' }, 1)
  await confirm()
  unmount()
  const { useDeletion } = await import('./use-deletion')
  mountPlainHook(useDeletion).unmount()
  const { useUserStore } = await import('@/store/modules/user')
  await useUserStore().logout({ isTokenInvalid: true })
  await passTime(0)
  expect(ui.modals.at(-1)?.title).toBe('账号可能已注销')
})

it('closes with the login that opened it, and leaves nothing of who may have been deleted', async () => {
  const { confirm, members, next, member, pages, storage } = await openDeletion()
  services.fail('user-centre', 'api/user/cancelmembership', { kind: 'lost' }, 1)
  await confirm()
  expect([members.all.includes(member), storage.has('searchWords')]).toEqual([false, true])
  await confirm()
  await fire('hide')
  await passTime(1000)
  expect(pages.stack.at(-1)?.route).toBe('pages/subpackages/login/index')
  expect(storage.has('searchWords')).toBe(false)
  expect(JSON.stringify([...storage])).not.toContain(member.mobile)

  await logIn(services, next)
  await confirm()
  await uni.navigateBack()
  await fire('show')
  await passTime(0)
  expect(pages.stack.map(({ route }) => route)).toEqual([`${FOLDER}/index`])
  expect(services.callsTo('api/user/cancelmembership')).toHaveLength(2)
})
