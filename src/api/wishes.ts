import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { listOf } from '@/utils/request/answer'
import { requestClient } from '@/utils/request/request'

export async function getOftenBoughtGoods(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return listOf(await requestClient.post<GoodsItem[] | null>('api/cart/oftenBuy', body, options))
}

export interface FavouriteGoods extends GoodsItem {
  /** Why the goods can't be bought. */
  label_tips?: string
  is_show_arrival_notice?: Numeric
  /** How much cheaper it is than when it became a favourite. */
  price_down_amount?: Numeric
}

/** The customer's favourites. Those that are sold out are in `lack_list`. */
export interface Favourites {
  list: FavouriteGoods[]
  lack_list: FavouriteGoods[]
}

export async function getFavourites(store_id: string, options?: CallOptions): Promise<Favourites> {
  const answer = await requestClient.post<{ [Name in keyof Favourites]?: Favourites[Name] | null } | null>('api/goodscollection/collectionlist/', { store_id }, options)
  return { list: listOf(answer?.list), lack_list: listOf(answer?.lack_list) }
}

export const removeFavourites = (collection_ids: string[]) => requestClient.write('api/goodscollection/batchdel/', { collection_ids })
