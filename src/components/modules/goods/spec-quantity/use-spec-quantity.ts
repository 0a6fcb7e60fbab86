import type { GoodsItem } from '@/api/goods'
import { computed, nextTick, ref, watch } from 'vue'
import { useGoodsAddCheck } from '@/hooks/goods/use-goods-add-check'
import { toNumber } from '@/utils/numeric'

/** The field for the number of pieces to buy, which the customer changes by buttons or by typing. */
export function useSpecQuantity(
  props: { goods?: GoodsItem, num: number },
  emit: (event: 'update:num', num: number) => void,
) {
  const { isLimitReached, isAddLimitReached, isTasteLimitReached, checkBeforeAdd }
    = useGoodsAddCheck(() => props.goods, () => props.goods ? toNumber(props.goods.cart_num) + props.num : 1)

  const most = () => props.goods?.goods_quantity ?? Infinity
  const canAdd = computed(() =>
    Boolean(props.goods) && props.num < most() && !isLimitReached.value && !isAddLimitReached.value && !isTasteLimitReached.value)

  /** Whether more pieces may be added. If a limit of the goods is against it, a toast tells the customer. */
  const mayAdd = (pieces: number) => Boolean(checkBeforeAdd(pieces)) && props.num < most()

  function setNum(num: number) {
    if (num !== props.num)
      emit('update:num', num)
  }

  function add() {
    if (mayAdd(1))
      setNum(props.num + 1)
  }

  const reduce = () => setNum(Math.max(props.num - 1, 1))

  /** The text in the field. While it is empty, the field shows `num` as its placeholder. */
  const text = ref('')
  watch(() => props.num, () => text.value && showNum())
  showNum()

  function showNum() {
    text.value = String(props.num)
  }

  async function type(typed: string) {
    const wanted = Math.max(Math.min(Math.trunc(Number(typed)) || 1, most()), 1)
    if (wanted < props.num || (wanted > props.num && mayAdd(wanted - props.num)))
      setNum(wanted)
    text.value = typed
    // The field is updated only when its value changes: it first gets the typed text, then `num`.
    await nextTick()
    if (typed)
      showNum()
  }

  return { canAdd, add, reduce, text, type, showNum }
}
