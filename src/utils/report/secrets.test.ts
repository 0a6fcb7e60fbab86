import { expect, it } from 'vitest'
import { blankSecretsInUrl } from './secrets'

it.each([
  ['/pages/received-card?card_id=1&send_token=abc', '/pages/received-card?card_id=1&send_token='],
  ['/pages/claim-coupon?shareToken=abc', '/pages/claim-coupon?shareToken='],
  ['/pages/input-code?mobile=13800000001&type=1', '/pages/input-code?mobile=&type=1'],
  ['/pages/receive?Token=abc&id=2', '/pages/receive?Token=&id=2'],
  ['/pages/detail?id=3&name=token', '/pages/detail?id=3&name=token'],
])('takes only the secrets out of %s', (url, told) => {
  expect(blankSecretsInUrl(url)).toBe(told)
})
