import type { BatchChoices } from './use-batch-add-flow'
import { beforeEach, expect, it, vi } from 'vitest'
import { createHost, enterStore, letCallsEnd, mountHook, openServices } from '../../../tests/host'
import { DeliveryType } from '../../constants/delivery'
import { createBatchAddEntry } from '../../utils/batch-add'

const services = await openServices()
const [member] = services.chain.members.all

beforeEach(() => {
  member.cart.length = 0
})

const GREENS = '西兰花 350g'
const TOAST = '北海道吐司 400g'
const CARROTS = '胡萝卜 500g'
const idOf = (name: string) => services.chain.goods.all.find(goods => goods.name === name)?.goods_id ?? name

/** Opens a page that adds two pieces of each goods, with mocks in place of its popups. */
async function openPage() {
  const host = createHost({ services, page: 'pages/index/index' })
  const { useBatchAddFlow } = await import('./use-batch-add-flow')
  const onDone = vi.fn()
  const { result: flow } = await mountHook(() => useBatchAddFlow({
    createEntries: goods => goods.map(one => createBatchAddEntry(one, 2)),
    applyChoices: (entries, choices) => entries.map(entry => choices[entry.id] ? createBatchAddEntry(choices[entry.id], choices[entry.id].userCount) : entry),
    countOf: () => 2,
    words: { unavailable: 'unavailable', soldOut: 'sold out', noneLeft: 'none left', added: '' },
    onDone,
  }))
  await enterStore(services, DeliveryType.HELAN_DELIVERY, member)
  await letCallsEnd()

  const selection = { open: vi.fn() }
  const confirmation = { open: vi.fn() }
  const errors = { open: vi.fn() }
  Object.assign(flow.selection, { value: selection })
  Object.assign(flow.confirmation, { value: confirmation })
  Object.assign(flow.errors, { value: errors })
  const start = (...names: string[]) => flow.start(names.map(idOf))
  const said = () => host.ui.toasts.map(({ title }) => title)
  return { flow, start, said, onDone, selection, confirmation, errors }
}

const inCart = () => member.cart.map(({ num }) => num)

it('adds all with one of two quick taps', async () => {
  const { start, said, onDone } = await openPage()
  await Promise.all([start(GREENS, CARROTS), start(GREENS, CARROTS)])
  expect([inCart(), said()]).toEqual([[2, 2], []])
  expect(onDone).toHaveBeenCalledOnce()
})

it('leaves alone what is in the cart already, or adds as much of it as is wanted', async () => {
  const { flow, start, said, confirmation } = await openPage()
  await start(GREENS)
  await start(GREENS, CARROTS)
  expect(confirmation.open).toHaveBeenCalledWith([expect.objectContaining({ name: GREENS, cartNumber: 2 })])
  await flow.leaveOut([idOf(GREENS)])
  expect(inCart()).toEqual([2, 2])

  await start(GREENS, CARROTS)
  await flow.takeCounts([{ id: idOf(GREENS), quantity: 3 }], [idOf(CARROTS)])
  expect(inCart()).toEqual([5, 2])

  await start(GREENS)
  await flow.leaveOut([idOf(GREENS)])
  expect([inCart(), said().at(-1)]).toEqual([[5, 2], 'none left'])
})

it('goes on with what was chosen', async () => {
  const { flow, start, said, selection } = await openPage()
  await start(GREENS, TOAST)
  const [[toast]] = selection.open.mock.calls[0]
  expect(toast).toMatchObject({ name: TOAST, userCount: 2 })
  expect(inCart()).toEqual([])
  const choose = (userCount: number): BatchChoices => ({ [toast.goods_id]: { ...toast, userCount, properties: [] } })
  await flow.takeChoices(choose(1))
  expect(inCart()).toEqual([2, 1])

  await start(TOAST)
  await flow.takeChoices(choose(0))
  expect([inCart(), said().at(-1)]).toEqual([[2, 1], 'sold out'])
})

it('names what was not added before it is done', async () => {
  const { flow, start, said, onDone, errors } = await openPage()
  const refused = { goods_id: idOf(GREENS), cart_quantity: 0 }
  services.fail('store', 'api/cart/batchaddgoods', { kind: 'answer', data: { less_quantity_info: [refused], max_buy_number_info: [refused] } })
  await start(GREENS)
  flow.showErrors()
  expect(errors.open.mock.calls.map(([title]) => title)).toEqual(['以下商品已售罄，未加入购物车', '以下商品超出限购数量'])
  expect(onDone).not.toHaveBeenCalled()
  flow.showErrors()
  expect(onDone).toHaveBeenCalledOnce()
  expect(said()).toEqual([])
})

it('adds nothing to the cart of another store than the goods were chosen in', async () => {
  const { flow, start } = await openPage()
  await start(TOAST)
  const { useDeliveryStore } = await import('@/store/modules/delivery')
  useDeliveryStore().deliveryType = DeliveryType.SELF
  await flow.takeChoices({})
  expect(services.callsTo('api/cart/batchaddgoods')).toEqual([])
})
