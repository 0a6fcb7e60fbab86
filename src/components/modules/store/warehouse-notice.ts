/** App-wide event: the customer asks why orders may come from a warehouse. */
export const WAREHOUSE_NOTICE = 'show_warehouse_delivery_popup'
