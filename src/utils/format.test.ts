import { expect, it } from 'vitest'

const format = () => import('./format')

it('cuts prices as text and never shows a sign or an exponent', async () => {
  const { formatNumber, formatPrice } = await format()
  const prices: [Parameters<typeof formatPrice>[0], string][] = [
    ['5.10', '5.1'],
    [5.999, '5.99'],
    [-3.456, '3.45'],
    [10, '10'],
    [1.005, '1'],
    [0.1 + 0.2, '0.3'],
    [0.1 + 0.2 - 0.3, '0'],
    ['12.30元', '12.3'],
    ['约12', '0'],
    [undefined, '0'],
  ]
  for (const [price, text] of prices)
    expect(formatPrice(price), String(price)).toBe(text)
  expect(formatNumber(2.4567, 3)).toBe('2.456')
})

it('splits a price into its two parts', async () => {
  const { getPriceDecimal, getPriceInteger } = await format()
  const parts: [number | string, number, string][] = [
    [12.99, 12, '.99'],
    [12.5, 12, '.5'],
    ['12.05', 12, '.05'],
    [12.001, 12, ''],
    [-3.7, -3, '.7'],
    [5.55e-17, 0, ''],
  ]
  for (const [price, integer, decimals] of parts)
    expect([getPriceInteger(price), getPriceDecimal(price)], String(price)).toEqual([integer, decimals])
})

it('shows Unix seconds in local time, and nothing for what is no time', async () => {
  const { formatDateTime, formatMonthDay, formatWithLocale } = await format()
  const newYear = new Date(2026, 0, 1, 9, 5).getTime() / 1000
  expect(formatDateTime(newYear)).toBe('2026/01/01 09:05')
  expect(formatMonthDay(String(newYear))).toBe('01月01日')
  expect(formatWithLocale(newYear, 'yyyy年MM月')).toBe('2026年01月')
  expect(formatDateTime(0)).not.toBe('')
  for (const value of ['', ' ', undefined, null, '暂无', Infinity, 1e18])
    expect(formatDateTime(value), String(value)).toBe('')
})

it('hides the middle of a mobile number and leaves the rest alone', async () => {
  const { displayFilters: { encryptPhone }, MOBILE_PATTERN } = await format()
  expect(encryptPhone('13812345678')).toBe('138****5678')
  for (const other of ['1381234567', '138123456789', 13812345678, undefined])
    expect(encryptPhone(other)).toBe(other)
  expect(['13812345678', '12812345678', '+8613812345678', '138 12345678'].filter(text => MOBILE_PATTERN.test(text))).toEqual(['13812345678'])
})

it('asks for pictures in the size they are shown', async () => {
  const { getBannerImage, getGoodsListImage } = await format()
  expect(getGoodsListImage('https://a/b.png')).toBe('https://a/b.png-goods_list_v3')
  expect(getGoodsListImage('')).toMatch(/\/xcx\/V3\/default-proimg\.png-goods_list_v3$/)
  expect(getBannerImage('')).toBe('')
})
