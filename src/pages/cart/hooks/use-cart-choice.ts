import type { CartBill, CartLine } from '@/api/cart-data'
import { storeToRefs } from 'pinia'
import { computed } from 'vue'
import { DeliveryType } from '@/constants/delivery'
import { BookDeliveryType } from '@/constants/goods'
import { linesOf } from '@/store/cart/lines'
import { useAppendOrderStore } from '@/store/modules/append-order'
import { useCartHandler } from '@/store/modules/cart-handler'
import { useDeliveryStore } from '@/store/modules/delivery'
import { isSet } from '@/utils/numeric'

const isChosen = ({ is_selected }: CartLine) => is_selected === 1
const hasChosen = (bills: CartBill[] = []) => bills.some(({ list }) => list.some(isChosen))

/** Tells which goods of the cart are selected for the order, and how the customer would get them. */
export function useCartChoice() {
  const { cartData } = storeToRefs(useCartHandler())
  const { deliveryType } = storeToRefs(useDeliveryStore())
  const { appendOrderId } = storeToRefs(useAppendOrderStore())

  const isPickup = computed(() => deliveryType.value === DeliveryType.SELF)
  /** Counts lines, not pieces. */
  const selectedCount = computed(() => cartData.value ? linesOf(cartData.value).filter(isChosen).length : 0)
  const hourSelected = computed(() => !isPickup.value && hasChosen(cartData.value?.hour?.bill))
  const nationwideSelected = computed(() => Boolean(cartData.value?.nationwide?.list.some(isChosen)))

  /** The kinds of pre-sale goods that are delivered, not collected. */
  const feeGroupTypes = computed(() => [
    BookDeliveryType.EXPRESS_DELIVERY,
    BookDeliveryType.LOCAL_DELIVERY,
    ...isPickup.value ? [] : [BookDeliveryType.DELIVERY_AND_STORE_PICKUP],
  ])
  const isBookSelected = (kinds: BookDeliveryType[]) =>
    (cartData.value?.book ?? []).some(({ book_delivery_type, bill }) => kinds.includes(book_delivery_type) && hasChosen(bill))
  const bookDeliverySelected = computed(() => isBookSelected(feeGroupTypes.value))
  const bookPickupOrDeliverySelected = computed(() => !isPickup.value && isBookSelected([BookDeliveryType.DELIVERY_AND_STORE_PICKUP]))

  /** Whether the order is too small for delivery. Goods that are added to a paid order need no minimum amount. */
  const belowStartAmount = computed(() =>
    hourSelected.value && isSet(cartData.value?.delivery_amount) && !appendOrderId.value)

  return {
    isPickup,
    selectedCount,
    hourSelected,
    nationwideSelected,
    feeGroupTypes,
    bookDeliverySelected,
    bookPickupOrDeliverySelected,
    belowStartAmount,
  }
}
