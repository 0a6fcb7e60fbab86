import type { CallContext, Calls } from '../core'
import type { Chain } from '../data/chain'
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

const fold = (text: string) => text.toLowerCase().replace(/\s/g, '')

/** How well a goods matches a keyword: its name counts most, then its category, then its description. */
function matchOf({ name, category_name, memo }: Goods, keyword: string) {
  const says = (text: string) => Number(fold(text).includes(fold(keyword)))
  return 4 * says(name) + 2 * says(category_name) + says(memo.join())
}

const NAMED = 4

/** The goods that match a keyword, the best match first. */
function findByWord({ goods: { all } }: Chain, keyword: string, least = 1) {
  return all.map(goods => ({ goods, match: matchOf(goods, keyword) }))
    .filter(({ match }) => match >= least)
    .sort((one, other) => other.match - one.match)
    .map(({ goods }) => goods)
}

function getSuggestions({ keyword, ...fields }: SearchFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const names = findByWord(context.chain, keyword, NAMED).filter(goods => isSold(goods, viewer)).map(withoutSize)
  return {
    request_id: randomUUID(),
    list: [...new Set(names)].slice(0, MOST_SUGGESTIONS).map(suggestion => ({ suggestion })),
  }
}

function findGoods({ keyword, ...fields }: SearchFields & ShelfFields, context: CallContext) {
  const { list, ...shelf } = showShelf(findByWord(context.chain, keyword), fields, viewerOf(context, fields))
  return {
    ...shelf,
    list: list.filter(goods => !goods.is_lack),
    lack_list: list.filter(goods => goods.is_lack),
  }
}
