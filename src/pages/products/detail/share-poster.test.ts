import type { SharedGoods } from './share-poster'
import type { PosterPen } from '@/utils/canvas-poster'
import { expect, it } from 'vitest'
import { BusinessType } from '@/constants/goods'
import { drawTextAndPrice } from './share-poster'

/** Returns the texts that are drawn, each with the x position where it begins. Every character is 10 wide. */
function textsOf(goods: SharedGoods) {
  const texts: [string, number][] = []
  const pen = new Proxy({}, {
    get: (_, name) => ({
      setFillStyle: undefined,
      measureText: (text: string) => ({ width: [...text].length * 10 }),
      fillText: (text: string, x: number) => texts.push([text, x]),
    }[String(name)] ?? (() => {})),
    set: () => true,
  }) as PosterPen
  drawTextAndPrice(pen, { businessType: BusinessType.INSTANT_DELIVERY, ...goods })
  return texts
}

it('writes the parts of a price one after the other', () => {
  expect(textsOf({ currentPrice: '12.50', originalPrice: '20.00', showTemporaryPrice: true })).toEqual([
    ['', 15],
    ['¥', 23],
    ['12', 33],
    ['.5', 53],
    ['起', 75],
    ['¥20', 95],
  ])
  expect(textsOf({ currentPrice: 12, originalPrice: '0.00' }).map(([text]) => text)).toEqual(['', '¥', '12'])
})

it('cuts the goods\' words where the picture ends', () => {
  const memo = '鲜'.repeat(60)
  expect(textsOf({ memo })[0]).toEqual([`${'鲜'.repeat(44)}...`, 15])
  expect(textsOf({ memo, tag: '直降7元' })).toContainEqual([`${'鲜'.repeat(37)}...`, 85])
  expect(textsOf({ memo: '🍓'.repeat(44) })[0][0]).toBe('🍓'.repeat(44))
})

it('tells what is paid back of a goods that is weighed', () => {
  expect(textsOf({ unitPrice: 2.5 })[0]).toEqual(['散称退差价 ¥2.5/斤', 28])
})
