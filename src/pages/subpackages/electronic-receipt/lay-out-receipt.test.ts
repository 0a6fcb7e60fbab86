import type { Words } from './lay-out-receipt'
import type { ReceiptRow } from './receipt-rows'
import { expect, it } from 'vitest'
import { layOutReceipt, MARGIN, WIDTH, widthOf } from './lay-out-receipt'

const goods: ReceiptRow = { kind: 'goods', name: '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁', code: '6901234567890123', returned: '退货*1.25', price: '¥12999.00', count: '12.345', amount: '¥160473.65', discount: '优惠：¥1234.5' }
const ROWS: ReceiptRow[] = [
  { kind: 'pair', label: '支付账户：', value: '中国工商银行股份有限公司厦门会展中心支行储蓄卡(尾号1234)' },
  { kind: 'pair', label: '支付订单号：', value: '42000012342026122500000000001234567890' },
  { kind: 'heads' },
  { kind: 'rule' },
  goods,
  { ...goods, name: '苹果', code: '' },
]

function boxOf({ text, x, y, align, size }: Words) {
  const width = widthOf(text, size)
  const left = align === 'left' ? x : align === 'right' ? x - width : x - width / 2
  return { text, left, right: left + width, top: y - size, bottom: y }
}

it('leaves all words beside each other and on the paper, however long they are', () => {
  const { words, height } = layOutReceipt(ROWS)
  const boxes = words.map(boxOf)
  expect(boxes.filter(({ left, right, bottom }) => left < MARGIN || right > WIDTH - MARGIN + 1 || bottom > height)).toEqual([])
  const pairs = boxes.flatMap((one, place) => boxes.slice(place + 1).map(other => [one, other]))
  expect(pairs.filter(([one, other]) => one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom)).toEqual([])
})

it('shortens only the names of goods', () => {
  const { words } = layOutReceipt(ROWS)
  const cut = words.filter(({ text }) => text.endsWith('…'))
  expect(cut).toHaveLength(1)
  expect(words.filter(({ align, y }) => align === 'right' && y < 140).map(({ text }) => text).join('')).toContain('中国工商银行股份有限公司厦门会展中心支行储蓄卡(尾号1234)')
})

it('keeps words whole', () => {
  const { words } = layOutReceipt([{ ...goods, name: '每日鲜牛奶 Organic 950ml' }])
  expect(words.slice(0, 2).map(({ text }) => text)).toEqual(['每日鲜牛奶 ', 'Organic…'])
})

it('tells nobody of the other cards', () => {
  expect(layOutReceipt([{ kind: 'pair', label: '卡券余额：', value: '多卡支付，点击查看', link: 'cards' }]).words).toEqual([])
})
