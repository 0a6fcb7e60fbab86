import type { ElectronicCardListGoods } from '@/api/gift-cards'
import { expect, it } from 'vitest'
import { createHost } from '../../../../../tests/host'

async function describe(css_style: string, category: object) {
  createHost()
  const { describeBlocks } = await import('./shop-blocks')
  const [block] = describeBlocks({ topic: { css_style }, categories: [{ category_name: '送朋友', ...category }] })
  return block
}

const cards = (ids: string) => [...ids].map((goods_id): ElectronicCardListGoods => ({ goods_id, company_id: '1' }))

it.each([
  ['abc', 'x', 'axbc'],
  ['', 'xy', 'xy'],
  ['', '', 'l'],
])('joins the columns "%s" and "%s"', async (left, right, joined) => {
  const category = { left_list: cards(left), right_list: cards(right), list: cards('l') }
  const idsOf = async (style: string) => (await describe(style, category)).list.map(({ goods_id }) => goods_id).join('')
  expect([await idsOf('2'), await idsOf('1')]).toEqual([joined, 'l'])
})

it.each([
  ['1', undefined, '411'],
  ['1', '0', '411'],
  ['2', '', '412'],
  ['2', '0', '0'],
  ['3', '0', '411'],
  ['4', undefined, '412'],
  ['4', 422, '422'],
])('lays out a shop of style %s and a category of style %s as %s', async (style, css_style, layoutStyle) => {
  expect((await describe(style, { css_style })).layoutStyle).toBe(layoutStyle)
})

it.each([
  ['1', '送朋友', []],
  ['3', '', ['p.png-banner']],
  ['4', '', ['p.png-banner', 'b.png-banner']],
])('heads a category of a shop of style %s', async (style, title, pictures) => {
  expect(await describe(style, { pic_url: 'p.png', banner_url: 'b.png' })).toMatchObject({ title, pictures })
})
