import { expect, it } from 'vitest'
import { createHost, fire, mountHook } from '../../../../../../tests/host'

it('shows the address that it was opened with', async () => {
  const { pages } = createHost({ page: 'pages/cart/index' })
  const { useAddressForm } = await import('./use-address-form')
  const { editAddress } = await import('../../open-form')
  const { result: { form } } = await mountHook(useAddressForm)
  await editAddress({ address_id: 1, address: '阳光花园', consignee: '林小禾' } as never)
  await fire('load', pages.stack.at(-1)!.options)
  expect(form).toMatchObject({ addressId: '1', consignee: '林小禾', place: { name: '阳光花园' } })
})
