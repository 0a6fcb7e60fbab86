/** Lists that something has changed since they were loaded: each loads anew when its page shows next. */
const outdated = { orders: false, records: false }

function take(list: keyof typeof outdated) {
  const isOutdated = outdated[list]
  outdated[list] = false
  return isOutdated
}

/** Some orders can be invoiced no longer, or again. */
export const markInvoiceListRefresh = () => void (outdated.orders = true)
export const takeInvoiceListRefresh = () => take('orders')

/** An application is no longer what it was. */
export const markInvoiceRecordRefresh = () => void (outdated.records = true)
export const takeInvoiceRecordRefresh = () => take('records')
