/** `errno` of the services' refusals on the way from the cart to an order. */
export enum SettleErrno {
  /** The cart no longer holds the goods. */
  CART_CHANGED = '153008',
  TOO_LITTLE = '154004',
  TOO_HEAVY = '154005',
  GOODS_CHANGED = '250923',
  /** The store does not deliver to the address. */
  OUT_OF_REACH = '20250804',
  /** The goods were to come by parcel, but a store delivers them to this address. */
  COMES_FROM_STORE = '20260806',
  /** The customer can no longer add goods to the order that they have paid. */
  APPEND_IS_OVER = '20250122',
  STORE_UNAVAILABLE = '1000000',
  TIME_IS_GONE = '260327',
}
