import { delay } from 'es-toolkit'
import { storeToRefs } from 'pinia'
import { nextTick, ref, watch } from 'vue'
import { useGetRect } from '@/hooks/page/use-get-rect'
import { useCartHandler } from '@/store/modules/cart-handler'
import { toDevicePixels } from '@/utils/layout'

const SECTION_GAP = 8
const LATER = 300

/** Measures where the sections of the cart begin, and scrolls to a section or a line. */
export function useCartLayout() {
  const { cartData, businessTypes } = storeToRefs(useCartHandler())
  const { getRect } = useGetRect()

  const scrollTop = ref(0)
  const scrollAnchor = ref('')
  const nationwideTop = ref(0)
  const presaleTop = ref(0)

  async function heightOf(id: string, isThere: boolean) {
    return isThere ? ((await getRect(`#${id}`)).height ?? 0) + toDevicePixels(SECTION_GAP) : 0
  }

  async function measure() {
    const hour = await heightOf('hours', Boolean(cartData.value?.hour?.bill.length))
    const nationwide = await heightOf('nationwide', Boolean(cartData.value?.nationwide))
    nationwideTop.value = hour
    presaleTop.value = hour + nationwide
  }

  watch(cartData, async () => {
    if (businessTypes.value.length < 2)
      return
    await nextTick()
    // What was just drawn may not have a size yet.
    await measure().catch(() => delay(LATER).then(measure)).catch(console.warn)
  })

  /** Clears the anchor first, because the list would not scroll to the same id twice. */
  async function scrollToAnchor(id: string) {
    scrollAnchor.value = ''
    await nextTick()
    scrollAnchor.value = id
  }

  function followScroll({ detail }: { detail: { scrollTop: number } }) {
    scrollTop.value = detail.scrollTop
    scrollAnchor.value = ''
  }

  return { scrollTop, scrollAnchor, nationwideTop, presaleTop, scrollToAnchor, followScroll }
}
