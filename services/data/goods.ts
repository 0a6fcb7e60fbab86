import type { Product } from './shelves'
import type { Special } from './specials'
import { DEPARTMENTS } from './shelves'
import { SPECIALS } from './specials'

/** How goods are sold. The numbers are those of the app's `BusinessType`. */
export enum Business {
  Instant = 1,
  PreSale = 2,
  InstantAndNationwide = 3,
  Nationwide = 4,
}

export interface Category {
  category_id: string
  name: string
  icon: string
  children: { category_id: string, name: string }[]
}

export interface Goods extends Special {
  goods_id: string
  h6_uuid: number
  code: string
  /** The same for all sizes of one product; 0 for a product of one size. */
  spu_id: number
  name: string
  size: string
  /** How the picture is drawn: "<form>:<icon>:<tint>". */
  picture: string
  memo: string[]
  category_id: string
  parent_id: string
  category_name: string
  storage?: string
  retail: number
  stock: number
  /** Pieces per order; 0: any number. */
  maxPerOrder: number
  isNew: boolean
  isOwnBrand: boolean
  business: Business
  /** Only for a batch that expires sooner: the id of the same goods with the usual date. */
  batchOf?: string
  /** Only for such a batch: in how many days it expires. */
  endsIn?: number
}

export type GoodsStock = ReturnType<typeof createGoods>

/** Creates the goods of the chain. Their ids and offers are the same after each start of the services. */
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

  const batches = all.flatMap(toBatch)
  const known = new Map([...all, ...batches].map(goods => [goods.goods_id, goods]))
  return {
    categories,
    /** The goods that lists show. Batches that expire sooner are not among them: `batchesOf` finds these. */
    all,
    byId: (id: unknown) => known.get(String(id)),
    byUuid: (uuid: unknown) => [...known.values()].find(goods => goods.h6_uuid === Number(uuid)),
    byName: (name: string) => all.find(goods => goods.name === name),
    /** Returns the usual goods and their batch that expires sooner, if there is one. */
    batchesOf: ({ goods_id, batchOf = goods_id }: Goods) =>
      [...all.filter(goods => goods.goods_id === batchOf), ...batches.filter(batch => batch.batchOf === batchOf)],
    /** The goods in every size that it comes in. */
    sizesOf: (goods: Goods) => all.filter(one => goods.spu_id ? one.spu_id === goods.spu_id : one.goods_id === (goods.batchOf ?? goods.goods_id)),
  }
}

function toBatch({ batch, flash, tasteFresh, ...goods }: Goods): Goods[] {
  if (!batch)
    return []
  const goods_id = `${goods.goods_id}9`
  return [{ ...goods, goods_id, h6_uuid: 700_000 + Number(goods_id), batchOf: goods.goods_id, endsIn: batch.endsIn, stock: batch.stock, promotion: batch.price, promotionLabel: '临期特惠' }]
}

type Shelf = Pick<Goods, 'parent_id' | 'category_id' | 'category_name' | 'storage'>

function sizesOf([name, picture, sizes, memo]: Product, productId: string, shelf: Shelf): Goods[] {
  const entries = Object.entries(sizes)
  return entries.map(([size, retail], at) => {
    const goods_id = `${productId}${at + 1}`
    // Varies offers and stock between the goods. It looks random, but is the same after each start.
    const lot = Number(goods_id) * 31 % 97
    // A copy, because each order changes how much is left of a flash sale.
    const special = structuredClone(SPECIALS[`${name} ${size}`])
    const isOffer = !special && lot % 6 === 0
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
      ...(isOffer && { promotion: Math.round(retail * 8) / 10, promotionLabel: '限时8折' }),
      stock: special ? 60 + lot : lot % 23 === 5 ? 0 : lot % 13 === 1 ? 2 : 20 + lot,
      maxPerOrder: isOffer ? 5 : 0,
      isNew: lot % 11 === 3,
      isOwnBrand: lot % 9 === 2,
      business: special?.booking ? Business.PreSale : shelf.storage ? Business.Instant : Business.InstantAndNationwide,
      ...special,
    }
  })
}
