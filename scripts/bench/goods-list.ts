import type { ComponentPublicInstance } from 'vue'
import type { GoodsItem } from '@/api/goods'
import { useQuery, VueQueryPlugin } from '@tanstack/vue-query'
import { createRenderer, defineComponent, h, nextTick } from 'vue'
import GoodsCard from '@/components/modules/goods/goods-card/index.vue'
import GoodsWaterfall from '@/components/modules/goods/goods-waterfall/index.vue'
import { pinia } from '@/store'
import { useTokenStore } from '@/store/modules/token'
import { useUserStore } from '@/store/modules/user'
import { updateGoodsInfoInCache } from '@/utils/goods-cache'
import { queryClient } from '@/utils/query-client'

const LIST = ['/api/store/getrecommendgoods']

interface Element {
  parent?: Element
  children: Element[]
  class?: string
  onClick?: (event: { stopPropagation: () => void }) => void
}

/** All elements that were ever created, also removed ones. */
const elements: Element[] = []

function createElement() {
  const element: Element = { children: [] }
  elements.push(element)
  return element
}

function remove(element: Element) {
  const { children } = element.parent ?? element
  children.splice(children.indexOf(element), 1)
}

const { createApp } = createRenderer<Element, Element>({
  createElement,
  createText: createElement,
  createComment: createElement,
  setText() {},
  setElementText() {},
  patchProp: (element, name, _, value) => void Object.assign(element, { [name]: value }),
  insert(element, parent, anchor) {
    if (element.parent)
      remove(element)
    element.parent = parent
    parent.children.splice(anchor ? parent.children.indexOf(anchor) : parent.children.length, 0, element)
  },
  remove,
  parentNode: element => element.parent ?? null,
  nextSibling: element => element.parent?.children[element.parent.children.indexOf(element) + 1] ?? null,
})

const ListPage = defineComponent(() => {
  const { data } = useQuery<GoodsItem[]>({ queryKey: LIST, enabled: false })
  const add = ({ goods_id, business_type, cart_num = 0 }: GoodsItem) =>
    updateGoodsInfoInCache(goods_id, business_type, { cart_num: cart_num + 1 })
  return () => h(GoodsWaterfall, { data: data.value ?? [], onAdd: add })
})

/** Taps the plus on a card in the middle of a list. Returns how many cards were drawn again. */
export async function tapPlus(listLength: number) {
  queryClient.setQueryData(LIST, Array.from({ length: listLength }, (_, index): GoodsItem =>
    ({ goods_id: String(index), name: `${index}`, retail_price: '9.90', quantity: 9, cart_num: 0 })))

  let drawn = 0
  function count(this: ComponentPublicInstance) {
    if (this.$.type === GoodsCard)
      drawn++
  }

  const app = createApp(ListPage).use(pinia).use(VueQueryPlugin, { queryClient }).mixin({ mounted: count, updated: count })
  useTokenStore().setToken('Bearer bench', 'bench')
  useUserStore().updateUserInfo({ id: '1', username: '', mobile: '', score: 0, avatar: '' })
  app.mount(createElement())
  await nextTick()
  if (drawn < listLength)
    throw new Error(`Only ${drawn} of ${listLength} cards were drawn`)

  drawn = 0
  const buttons = elements.filter(({ class: name }) => name === 'tap')
  buttons[listLength / 2].onClick?.({ stopPropagation() {} })
  await new Promise(resolve => setTimeout(resolve, 50))
  app.unmount()
  if (!drawn)
    throw new Error('The tap changed no card')
  return drawn
}
