import type { ZoneGoods } from '@/api/topics'
import { expect, it } from 'vitest'
import { createHost } from '../../../../tests/host'

async function load() {
  createHost()
  const [{ describeSection }, { groupZone }, { getOpeningBanners }] = await Promise.all([import('./sections'), import('./first-purchase'), import('./hooks/use-store-opening')])
  return { describeSection, groupZone, getOpeningBanners }
}

const category = { topic_category_id: '7', category_name: '水果', css_style: '0', pic_url: 'p.png', banner_url: 'b.png', list: [] }

it.each([
  ['1', false, { title: '水果', picture: '', banner: '', style: '411' }],
  ['2', false, { title: '水果', picture: '', banner: '', style: '0' }],
  ['3', false, { title: '', picture: 'p.png-banner', banner: '', style: '0' }],
  ['4', false, { title: '', picture: 'p.png-banner', banner: 'b.png-banner', style: '0' }],
  ['4', true, { title: '水果' }],
])('shows a category of a topic of style %s (first purchase: %s)', async (css_style, isFirstPurchase, shown) => {
  const { describeSection } = await load()
  expect(describeSection(category, 0, { name: '', css_style }, isFirstPurchase)).toMatchObject(shown)
})

it('puts all goods for a first purchase before the departments in their order', async () => {
  const { groupZone } = await load()
  const goods: ZoneGoods[] = [['1', '10', '2'], ['2', '11', '10'], ['3', '12', '1'], ['4', '10', '2'], ['5', '9', '2']]
    .map(([goods_id, category_id, category_orderby]) => ({ goods_id, category_id, category_orderby, category_name: `部${category_id}` }))
  expect(groupZone(goods).map(({ category_name, list }) => [category_name, ...list.map(one => one.goods_id)])).toEqual([
    ['精选推荐', '1', '2', '3', '4', '5'],
    ['部12', '3'],
    ['部10', '1', '4'],
    ['部9', '5'],
    ['部11', '2'],
  ])
  expect(groupZone([])).toEqual([])
})

it.each([
  ['100', 200, 100, true],
  ['100', 200, 200, true],
  [200, 100, 150, true],
  [100, 200, 201, false],
  ['', 200, 150, false],
  [100, undefined, 150, false],
])('announces a store from %s to %s: at %i %s', async (opening_banner_start_date, opening_banner_end_date, now, isShown) => {
  const { getOpeningBanners } = await load()
  const opening = { opening_banner: ['a.png'], opening_banner_start_date, opening_banner_end_date }
  expect(getOpeningBanners(opening, now)).toEqual(isShown ? ['a.png'] : [])
})
