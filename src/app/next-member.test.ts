import { setTimeout as nextTask } from 'node:timers/promises'
import { expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../tests/host'

const HOME = '/pages/index/index'
const CART = '/pages/cart/index'
const COUPONS = '/pages/subpackages/coupon-center/user-coupons/index?orderType=6'
const CENTRE = '/pages/subpackages/coupon-center/index'
const LOGIN = '/pages/subpackages/login/index'
const CODE = '/pages/subpackages/login/input-code/index'

const FORM = '/pages/subpackages/address-manage/detail/index'
const OWN = [
  '/pages/subpackages/order/order-detail?orderId=1',
  '/pages/subpackages/order/confirm-order/index',
  '/pages/subpackages/invoice-center/invoicing/index?amount=73.8',
  '/pages/subpackages/electronic-card/send-card?card_id=1',
  `${FORM}?address=%257B%257D`,
  '/pages/common/webview?url=https%253A%252F%252Fpay.example.com&pay_info=1',
  '/pages/user-center/account-settings/delete-account',
]

it.each([
  { what: 'the page that asked for the login, above the first one', open: [HOME, CENTRE, COUPONS, LOGIN, CODE], opens: [`reLaunch ${HOME}`, `navigateTo ${COUPONS}`] },
  { what: 'no page about something of the member before', open: [HOME, COUPONS, ...OWN, LOGIN], opens: [`reLaunch ${HOME}`, `navigateTo ${COUPONS}`] },
  { what: 'the form of a new address', open: [HOME, FORM, LOGIN], opens: [`reLaunch ${HOME}`, `navigateTo ${FORM}`] },
  { what: 'the home, where only such a page was open', open: [OWN[0]], opens: [`reLaunch ${HOME}`] },
  { what: 'a tab', open: [CART, LOGIN], opens: [`reLaunch ${CART}`] },
  { what: 'nothing but the login', open: [LOGIN], opens: [] },
  { what: 'a page for the same member', open: [HOME, COUPONS, LOGIN], next: 'A', opens: [] },
  { what: 'a page with its values as they were', open: [HOME, `${CENTRE}?name=%25E7%25A6%25BE%2526`], opens: [`reLaunch ${HOME}`, `navigateTo ${CENTRE}?name=%E7%A6%BE%26`] },
])('opens anew $what', async ({ open, next = 'B', opens }) => {
  const { pages } = createHost({ page: open[0].slice(1) })
  await installStores()
  const { useUserStore } = await import('@/store/modules/user')
  const { beginAnewForNextMember } = await import('./next-member')
  const user = useUserStore()
  const logIn = (id: string) => user.updateUserInfo({ id, username: '', avatar: '', mobile: '', score: 0 })
  beginAnewForNextMember()

  logIn('A')
  for (const url of open.slice(1))
    await uni.navigateTo({ url })
  pages.opened.length = 0
  await user.forgetDeletedMember()
  logIn(next)
  await vi.waitFor(() => expect(pages.opened).toHaveLength(opens.length))
  await nextTask()
  expect(pages.opened).toEqual(opens)
})
