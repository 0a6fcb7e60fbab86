import type { CartLine } from '@/api/cart-data'
import { isSet } from '@/utils/numeric'

export const DELETE = '删除'

export const getCollectButton = ({ is_collection }: CartLine) => isSet(is_collection) ? '取消\n收藏' : '收藏'
