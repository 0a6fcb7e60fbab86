import type { PointsPoster } from './poster'
import type { PosterPen } from '@/utils/canvas-poster'
import { expect, it } from 'vitest'
import { drawWords } from './poster'

/** Returns the texts that are drawn for a goods, with a pen for which each character is ten wide. */
function textsOf(goods: PointsPoster) {
  const texts: string[] = []
  const pen = new Proxy({}, {
    get: (_, name) => ({
      setFillStyle: undefined,
      measureText: (text: string) => ({ width: text.length * 10 }),
      fillText: (text: string) => texts.push(text),
    }[String(name)] ?? (() => {})),
    set: () => true,
  }) as PosterPen
  drawWords(pen, goods)
  return texts
}

it('writes the price as the services send it, and does without words for the goods', () => {
  expect(textsOf({ points: 500, price: '9.90', memo: '好吃 | 不贵' })).toEqual(['积分兑换', '好吃 | 不贵', '500积分+¥9.90'])
  expect(textsOf({ points: '300', memo: '' })).toEqual(['积分兑换', '300积分'])
})
