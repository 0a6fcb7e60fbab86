/** `errno` of refusals between the cart and an order. */
export enum SettleErrno {
  /** The cart no longer holds the goods. */
  CART_CHANGED = '153008',
  TOO_LITTLE = '154004',
  TOO_HEAVY = '154005',
  GOODS_CHANGED = '250923',
  /** The store does not deliver to the address. */
  OUT_OF_REACH = '20250804',
  /** What was to come by parcel is brought by the store. */
  COMES_FROM_STORE = '20260806',
  /** Nothing can be added to the order that was paid before. */
  APPEND_IS_OVER = '20250122',
  STORE_UNAVAILABLE = '1000000',
  TIME_IS_GONE = '260327',
}
