import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { createPopupDouble, mountHook } from '../../../../../tests/host'
import { useGoodsPopup } from './use-goods-popup'

it('opens a popup that comes into being with its first goods, once for each goods', async () => {
  const { result: { popup, goods, open } } = await mountHook(useGoodsPopup)
  const double = createPopupDouble()
  await open({ goods_id: '1' })
  expect(goods.value?.goods_id).toBe('1')

  popup.value = double
  await nextTick()
  expect(double.open).toHaveBeenCalledTimes(1)
  await open({ goods_id: '2' })
  expect(double.open).toHaveBeenCalledTimes(2)
})
