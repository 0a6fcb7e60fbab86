import { expect, it } from 'vitest'
import { findFault } from './suggestion'
import { DEFAULT_OPEN_STORE_PLACE } from './use-place'

it.each([
  ['', '', '', '请填写联系电话'],
  ['123', '', '', '请选择推荐地点'],
  ['123', '软件园', '', '请填选择推荐理由'],
  ['1380000000', '软件园', '其他', '联系电话格式不对请重新输入'],
  ['12800000001', '软件园', '其他', '联系电话格式不对请重新输入'],
  ['13800000001', '软件园', '其他', ''],
])('names what is missing first: %s %s %s', (mobile, title, reason, fault) => {
  expect(findFault({ mobile, contact: '', desc: '' }, { ...DEFAULT_OPEN_STORE_PLACE, title }, reason)).toBe(fault)
})
