import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { createHost, fire, mountHook } from '../../../../../tests/host'
import { DeliveryType } from '../../../../constants/delivery'

beforeEach(() => void vi.useFakeTimers())

const offer = { times: 2, bill_id: '77' }
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

async function openPage({ hasOffer = true } = {}) {
  createHost({ page: 'pages/index/index' })
  const { useTasteFreshBar } = await import('./use-taste-fresh-bar')
  const { useTasteFreshStore } = await import('@/store/modules/taste-fresh')
  const { useDeliveryStore } = await import('@/store/modules/delivery')
  const canShow = ref(true)
  let store!: ReturnType<typeof useTasteFreshStore>
  let delivery!: ReturnType<typeof useDeliveryStore>
  const { result, unmount } = await mountHook(() => {
    store = useTasteFreshStore()
    delivery = useDeliveryStore()
    store.tasteFresh = hasOffer ? offer : null
    return useTasteFreshBar(() => canShow.value)
  })
  return { ...result, unmount, canShow, store, delivery }
}

type Page = Awaited<ReturnType<typeof openPage>>

it('comes in after 1.5 s, goes with its turn and in nationwide mode', async () => {
  const { isShown, canShow, delivery } = await openPage()
  await pass(1499)
  expect(isShown.value).toBe(false)
  await pass(1)
  expect(isShown.value).toBe(true)

  canShow.value = false
  await pass(0)
  expect(isShown.value).toBe(false)
  canShow.value = true
  await pass(1500)
  expect(isShown.value).toBe(true)
  delivery.deliveryType = DeliveryType.NATIONWIDE_DELIVERY
  await pass(1500)
  expect(isShown.value).toBe(false)
})

it.each<[string, (page: Page) => unknown]>([
  ['it lost its turn', ({ canShow }) => canShow.value = false],
  ['the offer was used', ({ store }) => store.tasteFresh = null],
  ['the mode is nationwide', ({ delivery }) => delivery.deliveryType = DeliveryType.NATIONWIDE_DELIVERY],
  ['its page is hidden', () => fire('hide')],
  ['its page is gone', ({ unmount }) => unmount()],
])('stays away when, after the wait, %s', async (_, change) => {
  const page = await openPage()
  await pass(1000)
  await change(page)
  const off = vi.spyOn(uni, '$off')
  await pass(1000)
  expect(page.isShown.value).toBe(false)
  expect(off).not.toHaveBeenCalled()
})

it('hears of a new offer each time its page is shown again', async () => {
  const { isShown, hide, store } = await openPage({ hasOffer: false })
  for (let round = 0; round < 2; round++) {
    store.tasteFresh = offer
    uni.$emit('show_taste_fresh_popup')
    await pass(1500)
    expect(isShown.value).toBe(true)
    store.tasteFresh = null
    hide()
    await fire('hide')
    await fire('show')
    await pass(0)
  }
})
