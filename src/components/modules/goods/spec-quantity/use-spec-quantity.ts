import type { GoodsItem } from '@/api/goods'
import { computed, nextTick, ref, watch } from 'vue'
import { useGoodsAddCheck } from '@/hooks/goods/use-goods-add-check'

/** How many pieces to buy: one more, one less, or typed. */
export function useSpecQuantity(
  props: { goods?: GoodsItem, num: number },
  emit: (event: 'update:num', num: number) => void,
) {
  const { isLimitReached, isAddLimitReached, isTasteLimitReached, checkBeforeAdd }
    = useGoodsAddCheck(() => props.goods, () => props.goods ? (props.goods.cart_num ?? 0) + props.num : 1)

  const most = () => props.goods?.goods_quantity ?? Infinity
  const canAdd = computed(() =>
    Boolean(props.goods) && props.num < most() && !isLimitReached.value && !isAddLimitReached.value && !isTasteLimitReached.value)

  /** Tells why not, where a limit of the goods is the reason. */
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

  /** What was typed; while that is nothing, the field shows the number as its placeholder. */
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
    // The field keeps what was typed until its value changes once more.
    await nextTick()
    if (typed)
      showNum()
  }

  return { canAdd, add, reduce, text, type, showNum }
}
