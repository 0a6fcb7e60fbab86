import type { Product } from './shelves'
import { DEPARTMENTS } from './shelves'

/** Which way a goods is sold, as the app's filters count them. */
export enum Business {
  Instant = 1,
  InstantAndNationwide = 3,
}

export interface Category {
  category_id: string
  name: string
  icon: string
  children: { category_id: string, name: string }[]
}

export interface Goods {
  goods_id: string
  h6_uuid: number
  code: string
  /** The same for all sizes of one product; 0 for a product of one size. */
  spu_id: number
  name: string
  size: string
  /** "<form>:<icon>" and a tint: how the picture is drawn. */
  picture: string
  memo: string[]
  category_id: string
  parent_id: string
  category_name: string
  storage?: string
  retail: number
  /** What it costs now, when there is an offer. */
  promotion?: number
  promotionLabel?: string
  stock: number
  /** Pieces per order; 0: any number. */
  maxPerOrder: number
  isNew: boolean
  isOwnBrand: boolean
  business: Business
}

/** The goods of the chain. A goods keeps its id and its offers from one start to the next. */
export function createGoods() {
  const categories: Category[] = []
  const all: Goods[] = []

  Object.entries(DEPARTMENTS).forEach(([department, { icon, storage, shelves }], place) => {
    const parent_id = String(place + 10)
    const children = Object.keys(shelves).map((name, at) => ({ category_id: `${parent_id}${at + 1}`, name }))
    categories.push({ category_id: parent_id, name: department, icon, children })

    Object.values(shelves).forEach((products, at) => products.forEach((product, row) => {
      const shelf = { parent_id, category_id: children[at].category_id, category_name: children[at].name, storage }
      all.push(...sizesOf(product, `${shelf.category_id}${String(row + 1).padStart(2, '0')}`, shelf))
    }))
  })

  return { categories, all, byId: (id: unknown) => all.find(goods => goods.goods_id === String(id)) }
}

type Shelf = Pick<Goods, 'parent_id' | 'category_id' | 'category_name' | 'storage'>

function sizesOf([name, picture, sizes, memo]: Product, productId: string, shelf: Shelf): Goods[] {
  const entries = Object.entries(sizes)
  return entries.map(([size, retail], at) => {
    const goods_id = `${productId}${at + 1}`
    // Spreads offers and stock over the shelves, the same way each time.
    const lot = Number(goods_id) * 31 % 97
    const isOffer = lot % 6 === 0
    return {
      ...shelf,
      goods_id,
      h6_uuid: 700_000 + Number(goods_id),
      code: `SP${goods_id}`,
      spu_id: entries.length > 1 ? Number(productId) : 0,
      name: `${name} ${size}`,
      size,
      picture: `${picture.includes(':') ? picture : `loose:${picture}`}:${Number(productId) % 8}`,
      memo: memo ? [memo, size] : [size],
      retail,
      promotion: isOffer ? Math.round(retail * 8) / 10 : undefined,
      promotionLabel: isOffer ? '限时8折' : undefined,
      stock: lot % 23 === 5 ? 0 : lot % 13 === 1 ? 2 : 20 + lot,
      maxPerOrder: isOffer ? 5 : 0,
      isNew: lot % 11 === 3,
      isOwnBrand: lot % 9 === 2,
      business: shelf.storage ? Business.Instant : Business.InstantAndNationwide,
    }
  })
}
