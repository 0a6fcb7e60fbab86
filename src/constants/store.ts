/** `status` of a store. */
export enum StoreStatus {
  CLOSED = '0',
  OPEN = '1',
  BUSY = '2',
  PENDING = '3',
  PEAK = '4',
  SPRING_FESTIVAL = '5',
}

export const STORE_STATUS_LABELS: Readonly<Record<string, string>> = {
  [StoreStatus.CLOSED]: '已打烊',
  [StoreStatus.OPEN]: '营业中',
  [StoreStatus.BUSY]: '忙碌中',
  [StoreStatus.PENDING]: '待开业',
  [StoreStatus.PEAK]: '高峰期',
  [StoreStatus.SPRING_FESTIVAL]: '春节休息中',
}

/** `sort_type` of a search for stores. */
export enum StoreSortType {
  OVERALL = '1',
  DISTANCE = '2',
}

export const STORE_SORT_LABELS: Readonly<Record<StoreSortType, string>> = {
  [StoreSortType.OVERALL]: '综合排序',
  [StoreSortType.DISTANCE]: '门店距离',
}

export enum StoreType {
  STORE = 1,
  PRE_WAREHOUSE = 2,
}

/** The tabs of a store's tastings. */
export enum StoreTastingTab {
  CURRENT = 1,
  PAST = 2,
}

/** Whether the notice about a new store leads to a page about its opening. */
export enum OpenNoticeStatus {
  canWatch = 1,
  cannotWatch = 2,
}
