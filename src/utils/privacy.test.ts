import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

it.each([
  ['agreed', 'true', [null, true]],
  ['refused', 'false', [null, false]],
  ['empty', '', [null, false]],
  ['no JSON', '{agreed', [expect.any(SyntaxError), false]],
  ['missing', undefined, [expect.anything(), false]],
])('reads the consent: %s', async (_, stored, expected) => {
  createHost({ storage: new Map(stored === undefined ? [] : [['isAgreePrivacy', stored]]) })
  const { readPrivacyAgreement } = await import('./privacy')
  expect(await readPrivacyAgreement()).toEqual(expected)
})

it('opens the policies with their whole address', async () => {
  const { pages } = createHost({ page: 'pages/index/index' })
  const { openPrivacyPolicy } = await import('./privacy')
  openPrivacyPolicy()
  await vi.waitFor(() => expect(pages.stack).toHaveLength(2))
  expect(pages.stack[1].options.url).toMatch(/^http.*\/#\/pages\/index\/index$/)
})

it('opens the member agreement once for two quick taps', async () => {
  const { pages } = createHost({ page: 'pages/user-center/setting/index' })
  const { openMemberServiceAgreement } = await import('./privacy')
  await Promise.all([openMemberServiceAgreement(), openMemberServiceAgreement()])
  expect(pages.opened).toEqual(['navigateTo /pages/subpackages/member-benefits/member-service/index'])
})
