/*
 * Merges the call tables of the order modules into a single one for the store service.
 */
import type { Calls } from '../../core'
import { againCalls } from './again'
import { orderChangeCalls } from './change'
import { orderDetailCalls } from './detail'
import { inStoreCalls } from './in-store'
import { invoiceEntryCalls } from './invoice'
import { journeyCalls } from './journey'
import { orderListCalls } from './list'
import { refundCalls } from './refunds'
import { submitCalls } from './submit'

/**
 * On equal paths the table spread later wins without a warning, so a path must be unique across
 * these modules.
 */
export const orderCalls: Calls = {
  ...submitCalls,
  ...orderListCalls,
  ...orderDetailCalls,
  ...orderChangeCalls,
  ...againCalls,
  ...journeyCalls,
  ...inStoreCalls,
  ...invoiceEntryCalls,
  ...refundCalls,
}
