/** A reduced price for a goods, in yuan, and how many pieces a customer can have at it. */
export interface Offer {
  price: number
  pieces: number
  /** The points to pay for each piece, in addition to the price. */
  points?: number
}

/** A goods that customers buy at a reduced price to review it. After the review, the price is paid to their balance. */
export interface TestOffer extends Offer {
  portions: number
  /** Days until the test is over. */
  endsIn: number
  /** The lowest member level that may take part. If missing, every customer may. */
  level?: number
  /** The test has not begun yet. */
  isAhead?: boolean
}

const usual = (price: number, more: Partial<TestOffer> = {}): TestOffer => ({ price, pieces: 2, portions: 60, endsIn: 6, ...more })

export const TEST_OFFERS: Record<string, TestOffer> = {
  '青虾滑 150g': usual(9.9, { portions: 38 }),
  '鲜肉小笼包 12个': usual(6.9, { portions: 38 }),
  '精品排骨 800g': usual(39.9, { portions: 12, endsIn: 2 }),
  '奶黄流心包 6个': usual(7.9, { level: 1 }),
  '盐酥鸡 500g': usual(11.9, { level: 4, portions: 20 }),
  '葱油手抓饼 10片': usual(8.9, { portions: 0 }),
  '黑芝麻汤圆 400g': usual(6.5, { isAhead: true }),
  '手打鱼丸 400g': usual(9.9),
  '玉米猪肉水饺 500g': usual(9.9, { pieces: 1 }),
  '炸春卷 300g': usual(7.9),
  '燕麦奶 1L': usual(9.9, { endsIn: 12 }),
  '雪花酥 200g': usual(9.9, { endsIn: 12 }),
  '绿豆糕 10块': usual(8.9, { endsIn: 12 }),
  '无糖希腊酸奶 150g': usual(4.9, { endsIn: 12 }),
}
