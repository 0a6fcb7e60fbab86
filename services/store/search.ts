import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { ShelfFields } from './shelf'
import type { ViewFields } from './viewer'
import { randomUUID } from 'node:crypto'
import { HOT_SEARCHES } from '../data/home'
import { showShelf } from './shelf'
import { isSold, viewerOf } from './viewer'

export const searchCalls: Calls = {
  'api/searchbarrule/info': getHotWords,
  'api/goods/searchwords': getSuggestions,
  'api/store/goodssearch': findGoods,
}

const MOST_SUGGESTIONS = 10

interface SearchFields extends ViewFields { keyword: string }

const PAGES_OF_HOT_WORDS: Record<string, string> = { 人气榜单: '/pages/rank/index' }

function getHotWords() {
  const words = HOT_SEARCHES.map((title, place) => ({ title, jump_type: '1', url: '', app_id: '', pic: '', source: place ? '' : 'base' }))
  const pages = Object.entries(PAGES_OF_HOT_WORDS).map(([title, url]) => ({ title, jump_type: '2', url, app_id: '', pic: '', source: '' }))
  return { hot_words: [...words, ...pages] }
}

const withoutSize = ({ name, size }: Goods) => name.replace(` ${size}`, '')

/** What the goods is called comes first, then what is said of it, then the shelf it stands on. */
function matchesOf(goods: Goods, keyword: string) {
  const wanted = keyword.toLowerCase().replace(/\s/g, '')
  return [goods.name, goods.memo.join(), goods.category_name]
    .findIndex(text => text.toLowerCase().replace(/\s/g, '').includes(wanted))
}

function getSuggestions({ keyword, ...fields }: SearchFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const names = context.chain.goods.all
    .filter(goods => isSold(goods, viewer) && matchesOf(goods, keyword) === 0)
    .map(withoutSize)
  return {
    request_id: randomUUID(),
    list: [...new Set(names)].slice(0, MOST_SUGGESTIONS).map(suggestion => ({ suggestion })),
  }
}

function findGoods({ keyword, ...fields }: SearchFields & ShelfFields, context: CallContext) {
  const found = context.chain.goods.all
    .map(goods => ({ goods, match: matchesOf(goods, keyword) }))
    .filter(({ match }) => match >= 0)
    .sort((one, other) => one.match - other.match)
    .map(({ goods }) => goods)
  const { list, ...shelf } = showShelf(found, fields, viewerOf(context, fields))
  return {
    ...shelf,
    list: list.filter(goods => !goods.is_lack),
    lack_list: list.filter(goods => goods.is_lack),
  }
}
