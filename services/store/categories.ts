import type { CallContext, Calls } from '../core'
import type { Category, Goods } from '../data/goods'
import type { ShelfFields } from './shelf'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl } from '../core'
import { Business } from '../data/goods'
import { showShelf } from './shelf'
import { isSold, viewerOf } from './viewer'

export const categoryCalls: Calls = {
  'api/store/index': getCategories,
  'api/store/categorygoods': getCategoryGoods,
}

/** All departments, and the shelves of the one that is asked for. */
function getCategories({ category_id, ...fields }: ViewFields & { category_id: string }, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const { goods: { categories, all }, stores } = context.chain
  const asked = categories.find(category => category.category_id === category_id)
  const shelvesWith = (isWanted: (goods: Goods) => boolean) => asked?.children
    .filter(shelf => all.some(goods => goods.category_id === shelf.category_id && isWanted(goods)))
    .map(shelf => ({ ...shelf, icon_url: '', banner_list: [] })) ?? []

  const store = stores.byId(fields.store_id)
  const isOpen = !store || stores.minutesToClosing(store) > 0
  return {
    category_list: categories.filter(({ category_id }) => all.some(goods => goods.parent_id === category_id && isSold(goods, viewer)))
      .map(category => categoryRecord(category, viewer)),
    sub_category_list: shelvesWith(goods => isSold(goods, viewer)),
    nationwide_category_list: shelvesWith(({ business }) => business === Business.Nationwide || business === Business.InstantAndNationwide),
    store: {
      status_tip: {
        title: '门店休息中',
        tip: '现在下单，将在营业后为您配送',
        status: isOpen ? '1' : '0',
        is_only_delivery: 0,
        is_show: isOpen ? '0' : '1',
      },
    },
  }
}

/** The banners of a department lead to the rankings in which one of its goods has the first place. */
function categoryRecord({ category_id, name, icon }: Category, { chain, headers }: Viewer) {
  const banners = chain.rankings.all.filter(({ goods }) => goods[0]?.parent_id === category_id)
  return {
    category_id,
    name,
    icon_url: fileUrl(headers, `xcx/category/${icon}.png`),
    appid: '',
    path: '',
    pathurl: '',
    banner_list: banners.map(({ id }, at) => ({
      category_banner_id: id,
      pic_url: fileUrl(headers, `xcx/ranking-banner/${id}.png`),
      path: `/pages/rank/detail/index?rank_id=${id}`,
      pathurl: '',
      appid: '',
      sort: String(at + 1),
    })),
  }
}

function getCategoryGoods({ category_id, ...fields }: ViewFields & ShelfFields & { category_id: string }, context: CallContext) {
  const goods = context.chain.goods.all.filter(one => [one.category_id, one.parent_id].includes(category_id))
  return showShelf(goods, fields, viewerOf(context, fields))
}
