import type { LineActions } from '../hooks/use-line-actions'
import type { CartLine } from '@/api/cart-data'
import { isSet } from '@/utils/numeric'

export const DELETE = '删除'

export const getCollectButton = ({ is_collection }: CartLine) => isSet(is_collection) ? '取消\n收藏' : '收藏'

export function tapSwipeButton(button: string, line: CartLine, { handleDelete, handleCollect }: LineActions) {
  if (button === DELETE)
    handleDelete(line, 'direct')
  else
    handleCollect(line)
}
