import { expect, vi } from 'vitest'
import { journey } from './journey'

journey('invites a friend by a poster, and takes a coupon out of a red packet that a friend has sent', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.text('为你推荐').waitFor()

  await app.open('pages/subpackages/member-benefits/energy-value/index')
  await app.tap('去邀请')
  await app.tap('微信朋友圈')
  const shape = () => app.sharedPicture().evaluate(({ naturalWidth, naturalHeight }: HTMLImageElement) => naturalWidth / naturalHeight)
  await vi.waitFor(async () => expect(await shape()).toBeCloseTo(750 / 1334, 1), 10_000)

  await app.open('pages/subpackages/member-benefits/redpacket/receive?scene=DECODEBOOSTSHARE_9001')
  await app.tap('点击开好运')
  await app.text('好友红包券').waitFor()
  await app.tap('开心收下')
  await app.text('您已领取过啦').waitFor()
})
