import { useGoodsPopup } from './use-goods-popup'

/** Opens the page's popup in which a goods' options are chosen. */
export function useSpecPopup() {
  const { popup: specPopupRef, goods: currentGoods, open: handleSpecOpen } = useGoodsPopup()
  return { specPopupRef, currentGoods, handleSpecOpen }
}
