import type { GoodsItem } from './goods'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export function getOftenBoughtGoods(body: { store_id: string, delivery_type: DeliveryType }, options?: CallOptions) {
  return requestClient.post<GoodsItem[]>('api/cart/oftenBuy', body, options)
}

export interface FavouriteGoods extends GoodsItem {
  /** Why it can't be had. */
  label_tips?: string
  is_show_arrival_notice?: Numeric
  /** How much cheaper it is than when it became a favourite. */
  price_down_amount?: Numeric
}

/** The customer's favourites; those that are sold out come apart. */
export interface Favourites {
  list: FavouriteGoods[]
  lack_list: FavouriteGoods[]
}

/** The service may leave out an empty list, or write it as null. */
export async function getFavourites(store_id: string, options?: CallOptions): Promise<Favourites> {
  const answer = await requestClient.post<{ [Name in keyof Favourites]?: Favourites[Name] | null } | null>('api/goodscollection/collectionlist/', { store_id }, options)
  return { list: answer?.list ?? [], lack_list: answer?.lack_list ?? [] }
}

export const removeFavourites = (collection_ids: string[]) => requestClient.post('api/goodscollection/batchdel/', { collection_ids })
