import { beforeEach, expect, it, vi } from 'vitest'
import { AssistStatus } from '@/constants/assist'
import { offerById } from '../../../services/data/assists'
import { createHost, enterStore, mountHook, openServices, passTime } from '../../../tests/host'

const services = await openServices()
const { members, assists } = services.chain
const [friend, inviter] = members.all
const HELP = 'api/boost/assistBoost'
const LOAD = 'api/boost/boostInviteDetail'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})

const invite = (offerId: string) => assists.start(inviter, offerById(offerId)!, Math.floor(Date.now() / 1000)).id

async function openPage(member = friend) {
  const host = createHost({ services, page: 'pages/activities/assist-activity/assist/index' })
  const { useAssistActivity } = await import('./use-assist-activity')
  const { result, unmount } = await mountHook(useAssistActivity)
  await enterStore(services, undefined, member)
  const { useUserStore } = await import('@/store/modules/user')
  const { useLocationStore } = await import('@/store/modules/location')
  const user = useUserStore()
  const { uid, member_id } = member
  user.updateUserInfo({ id: String(member_id), uid, username: '', mobile: '', score: 0, avatar: '' })
  useLocationStore().location = { longitude: 118.1, latitude: 24.4, province: '', city: '厦门市', district: '', address: '' }
  const showPop = vi.fn()
  result.assistResultPopRef.value = { showPop }
  const results = () => showPop.mock.calls.map(([, status]) => status)
  return { ...result, host, user, unmount, results }
}

it.each([
  { offer: '8001', showWhenDone: true, told: AssistStatus.SUCCESS, loads: 2 },
  { offer: '8003', showWhenDone: true, told: AssistStatus.Assisting, loads: 2 },
  { offer: '8001', showWhenDone: false, told: AssistStatus.SUCCESS, loads: 1 },
])('lets a friend help by opening the link of offer $offer, and tells it once', async ({ offer, showWhenDone, told, loads }) => {
  const id = invite(offer)
  const { getAssistActivityDetail, results, assistActivityDetail, endTime } = await openPage()
  getAssistActivityDetail('0')
  getAssistActivityDetail(id, showWhenDone, inviter.uid)
  await passTime(600)
  await passTime(600)
  expect(results()).toEqual([told])
  expect(services.callsTo(LOAD)).toHaveLength(loads)
  expect(assistActivityDetail.value?.assist_status).toBe(showWhenDone ? told : AssistStatus.UNASSISTED)
  expect(endTime.value > 0).toBe(told === AssistStatus.Assisting)

  // The phone has moved.
  getAssistActivityDetail(id, showWhenDone, inviter.uid)
  await passTime(600)
  expect(results()).toEqual([told])
  expect(services.callsTo(HELP)).toHaveLength(1)
})

it('tells of a refusal, but not of a lost answer, after which it asks what has become of it', async () => {
  const id = invite('8001')
  const { getAssistActivityDetail, results, host, isRefused } = await openPage()
  services.fail('store', HELP, { kind: 'refusal', errno: '1', errmsg: '活动太火爆' }, 1)
  getAssistActivityDetail(id, true, inviter.uid)
  await passTime(600)
  await passTime(600)
  expect(results()).toEqual([AssistStatus.FAILED])
  expect(host.ui.toasts).toEqual([])
  expect(isRefused.value).toBe(true)

  services.fail('store', HELP, { kind: 'lost' })
  getAssistActivityDetail(id, false, inviter.uid)
  await passTime(600)
  await passTime(600)
  expect(results()).toEqual([AssistStatus.FAILED, AssistStatus.SUCCESS])
})

it('asks for nothing while a help is under way: the answer may come after it and still tell of the time before', async () => {
  const id = invite('8001')
  const { getAssistActivityDetail, results, assistActivityDetail } = await openPage()
  services.fail('store', HELP, { kind: 'slow', ms: 60, meanwhile: async () => {
    services.fail('store', LOAD, { kind: 'slow', ms: 200 }, 1)
    getAssistActivityDetail(id, true, inviter.uid)
    await vi.advanceTimersByTimeAsync(600)
  } })
  getAssistActivityDetail(id, true, inviter.uid)
  await passTime(600)
  await vi.waitFor(() => expect(results()).toEqual([AssistStatus.SUCCESS]))
  expect(services.callsTo(LOAD)).toHaveLength(1)
  await passTime(600)
  await vi.waitFor(() => expect(assistActivityDetail.value?.assist_status).toBe(AssistStatus.SUCCESS))
  expect(services.callsTo(HELP)).toHaveLength(1)
})

it('takes inviters to their own invitation, unless they have left', async () => {
  const id = invite('8001')
  const first = await openPage(inviter)
  first.getAssistActivityDetail(id, true, inviter.uid)
  first.unmount()
  await passTime(600)
  expect(first.host.pages.opened).toEqual([])

  const second = await openPage(inviter)
  second.getAssistActivityDetail(id, true, inviter.uid)
  await passTime(600)
  expect(second.host.pages.opened).toEqual([`reLaunch /pages/activities/assist-activity/detail/index?boost_invite_id=${id}`])
  expect(services.callsTo(LOAD)).toEqual([])
})

it('ends an invitation at its time, then asks the services, and forgets it with its member', async () => {
  const id = invite('8003')
  const { getAssistActivityDetail, handleTimeup, assistActivityDetail, user } = await openPage(inviter)
  getAssistActivityDetail(id)
  await passTime(600)
  handleTimeup()
  expect(assistActivityDetail.value).toMatchObject({ status: AssistStatus.FAILED, assist_status: AssistStatus.Assisting })
  await passTime(1500)
  await passTime(600)
  expect(assistActivityDetail.value?.status).toBe(AssistStatus.Assisting)

  services.fail('store', LOAD, { kind: 'slow', ms: 20 })
  getAssistActivityDetail(id)
  await vi.advanceTimersByTimeAsync(500)
  user.updateUserInfo({ id: 'another', username: '', mobile: '', score: 0, avatar: '' })
  await passTime(600)
  await vi.waitFor(() => expect(services.callsTo(LOAD).length).toBeGreaterThan(2))
  await passTime(100)
  expect(assistActivityDetail.value).toBeUndefined()
})

it('waits with its questions until it is known who asks and where', async () => {
  const id = invite('8001')
  const { getAssistActivityDetail, state } = await openPage()
  const { useLocationStore } = await import('@/store/modules/location')
  useLocationStore().location = null
  getAssistActivityDetail(id, true, inviter.uid)
  await passTime(600)
  expect(state.value).toBe('loading')
  expect(services.received.filter(({ path }) => path.includes('boost'))).toEqual([])
})

it('asks again where the customer has come to another company meanwhile, and takes that answer only', async () => {
  const id = invite('8001')
  const { getAssistActivityDetail, assistActivityDetail } = await openPage(inviter)
  const { useStoreStore } = await import('@/store/modules/store')
  const answer = (coupon_name: string) => ({ boost_invite_id: id, coupon_name })
  services.fail('store', LOAD, { kind: 'slow', ms: 100, meanwhile: async () => {
    services.fail('store', LOAD, { kind: 'answer', data: answer('here') })
    useStoreStore().setCurrentStore({ store_id: '2001', company_id: '2', name: '', is_deliverable: true, delivery_type_list: [{ delivery_type: 2, name: '' }] })
    getAssistActivityDetail(id)
    await vi.advanceTimersByTimeAsync(600)
  } }, 1)
  getAssistActivityDetail(id)
  await passTime(600)
  await vi.waitFor(() => expect(services.callsTo(LOAD).map(({ body }) => body)).toMatchObject([{ company_id: '1' }, { company_id: '2' }]))
  await passTime(200)
  await vi.waitFor(() => expect(assistActivityDetail.value?.coupon_name).toBe('here'))
})

it.each([[true, 1], ['1', 1], [false, 0], ['0', 0]])('reads whether a friend may help from %j', async (is_enable_assist, helps) => {
  const id = invite('8001')
  const { getAssistActivityDetail, assistActivityDetail } = await openPage()
  services.fail('store', LOAD, { kind: 'answer', data: { boost_invite_id: id, assist_status: '0', is_enable_assist } })
  getAssistActivityDetail(id, false, inviter.uid)
  await passTime(600)
  await vi.waitFor(() => expect(assistActivityDetail.value).toBeDefined())
  await passTime(600)
  await vi.waitFor(() => expect(services.callsTo(HELP)).toHaveLength(helps))
})
