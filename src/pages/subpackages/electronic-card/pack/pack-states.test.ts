import type { ElectronicCardPackItem } from '@/api/gift-cards'
import { expect, it } from 'vitest'
import { describePackCard } from './pack-states'

it.each([
  ['fresh', { send_status_btn: '1' }, { isUsable: true, canBeGiven: true, stamp: undefined }],
  ['kept', { send_status_btn: '0' }, { isUsable: true, canBeGiven: false }],
  ['expired', { expired_status: '1', send_status_btn: 1 }, { isUsable: false, canBeGiven: false, stamp: 'isout' }],
  ['expired and handed back', { expired_status: 1, cancel_card_status: '1' }, { isUsable: false, stamp: 'isback' }],
  ['for many orders', { card_voucher: { once: '0', expire: '' } }, { isForOneOrder: false }],
  ['without word of its use', { card_voucher: { expire: '' } }, { isForOneOrder: true }],
])('knows a card that is %s', (_, fields, state) => {
  expect(describePackCard(fields as ElectronicCardPackItem)).toMatchObject(state)
})
