import { beforeEach, expect, it } from 'vitest'
import { createHost, letCallsEnd, mountHook, openServices } from '../../../tests/host'

const services = await openServices()
const RED_PACKET = 'api/redpacket/coupon'
const CHANNEL = 'api/channelredpacket/coupon'
const DECODE = 'api/voucher/scenedecode'

beforeEach(() => {
  services.chain.members.all.forEach(({ done }) => done.clear())
})

/** A page of a member who shops in store 1001. */
async function openPage() {
  const { storage, ui } = createHost({ services, page: 'pages/index/index' })
  const { useRedPacket } = await import('./use-red-packet')
  const { result } = await mountHook(useRedPacket)
  const { useUserStore } = await import('@/store/modules/user')
  const { useStoreStore } = await import('@/store/modules/store')
  const { getStoreInfo } = await import('@/api/store')
  const stores = useStoreStore()
  await useUserStore().login({ access_token: '13800000001' }, 'sso')
  stores.setCurrentStore(await getStoreInfo({ store_id: '1001', latitude: '', longitude: '' }))
  return { ...result, storage, ui, stores }
}

it('keeps a red packet with coupons until it is cleared', async () => {
  const { fetchRedPacket, redPacketInfo, clearRedPacket } = await openPage()
  await fetchRedPacket('home')
  expect(redPacketInfo.value).toBeNull()

  await fetchRedPacket('paied', { order_id: '1' })
  expect(services.callsTo(RED_PACKET)[1].body).toEqual({ store_id: '1001', show_position: 'paied', order_id: '1' })
  expect(redPacketInfo.value?.coupon).toHaveLength(2)

  await fetchRedPacket('home')
  clearRedPacket()
  await fetchRedPacket('home')
  expect(services.callsTo(RED_PACKET)).toHaveLength(3)
})

it.each<[string, { scene: object | null, storeId?: string, calls?: number, isFetched?: boolean }]>([
  ['no code at all', { scene: null }],
  ['DECODE nothing to get', { scene: { topic_id: '3' }, isFetched: true }],
  ['DECODE a red packet', { scene: { channel_redpacket_id: 'spring-2026', channel_id: 'spring' }, calls: 1, isFetched: true }],
  ['BOOST the present store', { scene: { store_id: '1001', channel_redpacket_id: 'spring-2026' }, calls: 1, isFetched: true }],
  ['DECODE a red packet for every store', { scene: { store_id: '0', company_id: 'null', channel_redpacket_id: 'spring-2026' }, calls: 1, isFetched: true }],
  ['DECODE no red packet', { scene: { topic_id: '3', channel_id: '0', channel_redpacket_id: '0' }, isFetched: true }],
  ['DECODE another store', { scene: { store_id: '1002', channel_redpacket_id: 'spring-2026' }, storeId: '1002' }],
])('follows "%s"', async (code, { scene, storeId = '1001', calls = 0, isFetched = false }) => {
  const { decodeScene, isChannelRedPacketFetched, stores } = await openPage()
  if (scene)
    services.fail('store', DECODE, { kind: 'answer', data: scene })
  await Promise.all([decodeScene(code), decodeScene(code)])
  await letCallsEnd()
  expect(services.callsTo(DECODE)).toHaveLength(scene ? 1 : 0)
  expect(services.callsTo(CHANNEL)).toHaveLength(calls)
  expect([stores.storeId, stores.isFromScene, isChannelRedPacketFetched.value]).toEqual([storeId, storeId !== '1001', isFetched])
})

it('looks for a store of the scene\'s company', async () => {
  const { decodeScene, scenceData, storage, stores } = await openPage()
  const { getStoreInfo } = await import('@/api/store')
  const nearest = await getStoreInfo({ store_id: '1002', latitude: '', longitude: '' })
  services.fail('store', 'api/store/search', { kind: 'answer', data: nearest })
  services.fail('store', DECODE, { kind: 'answer', data: { company_id: '77', channel_id: 'poster' } })
  await decodeScene('DECODE_COMPANY')
  expect(services.callsTo('api/store/search').pop()?.body).toMatchObject({ company_id: '77' })
  expect([stores.storeId, storage.get('channelId'), scenceData.value?.company_id]).toEqual(['1002', 'poster', '77'])
})

it('asks once for the code\'s red packet, also when the page asks at the same time', async () => {
  const { decodeScene, fetchRedPacket, redPacketInfo, scenceData } = await openPage()
  await decodeScene('DECODE_REDPACKET')
  await fetchRedPacket('home')
  expect(services.callsTo(CHANNEL)).toMatchObject([
    { body: { store_id: '1001', channel_redpacket_id: 'spring-2026', channel_id: 'spring' } },
  ])
  expect([redPacketInfo.value?.coupon.length, scenceData.value]).toEqual([2, null])
})

it('keeps the code\'s red packet when the page\'s own comes later', async () => {
  const { decodeScene, fetchRedPacket, fetchChannelRedPacket, redPacketInfo } = await openPage()
  const meanwhile = () => decodeScene('DECODE_REDPACKET').then(fetchChannelRedPacket)
  services.fail('store', RED_PACKET, { kind: 'answer', data: { coupon: [{ coupon_id: '1' }] }, meanwhile })
  await fetchRedPacket('home')
  expect(redPacketInfo.value?.channel_redpacket_id).toBe('spring-2026')
})

it('tells of a lost connection only for the red packet of a code', async () => {
  const { decodeScene, fetchRedPacket, fetchChannelRedPacket, ui } = await openPage()
  services.fail('store', RED_PACKET, { kind: 'cut' })
  services.fail('store', CHANNEL, { kind: 'cut' })
  await fetchRedPacket('home')
  expect(ui.toasts).toEqual([])
  await decodeScene('DECODE_REDPACKET').then(fetchChannelRedPacket)
  expect(ui.toasts).toMatchObject([{ title: '网络连接失败，请检查网络设置' }])
})

it('keeps the reason when the channel gives no red packet, and can decode again after a failure', async () => {
  const { decodeScene, redPacketInfo } = await openPage()
  await decodeScene('DECODE_UNKNOWN')
  services.fail('store', DECODE, { kind: 'answer', data: { channel_redpacket_id: 'long-gone' } })
  await decodeScene('DECODE_OLD')
  await letCallsEnd()
  expect(redPacketInfo.value).toMatchObject({ coupon: [], error: { msg: '红包活动已结束' } })
})

it.each([
  { from: 'the page', scene: null, call: RED_PACKET },
  { from: 'a code', scene: { channel_redpacket_id: 'spring-2026' }, call: CHANNEL },
])('gives the next member a red packet of their own from $from', async ({ scene, call }) => {
  const { fetchRedPacket, redPacketInfo, scenceData, stores } = await openPage()
  const { useUserStore } = await import('@/store/modules/user')
  const { getStoreInfo } = await import('@/api/store')
  const user = useUserStore()
  const store = await getStoreInfo({ store_id: '1001', latitude: '', longitude: '' })
  scenceData.value = scene
  const ask = () => fetchRedPacket('paied', { order_id: '1' })

  const former = { coupon: [{ coupon_id: '1' }] }
  services.fail('store', call, { kind: 'answer', data: former, meanwhile: () => user.logout({ isTokenInvalid: true }) }, 1)
  await ask()
  expect(redPacketInfo.value).toBeNull()

  await user.login({ access_token: '13800000004' }, 'sso')
  stores.setCurrentStore(store)
  await ask()
  expect(redPacketInfo.value?.coupon.length).toBeGreaterThan(0)
  await user.logout()
  expect(redPacketInfo.value).toBeNull()
})
