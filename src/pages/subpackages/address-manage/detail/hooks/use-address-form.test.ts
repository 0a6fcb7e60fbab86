import { expect, it } from 'vitest'
import { createHost, fire, logIn, mountHook, openServices } from '../../../../../../tests/host'

const services = await openServices()
const [owner, other] = services.chain.members.all

it.each([
  { reader: owner, consignee: '林小禾' },
  // The page opens again for who logs in after them.
  { reader: other, consignee: '' },
])('shows "$consignee" as the consignee to $reader.name', async ({ reader, consignee }) => {
  const { pages } = createHost({ services, page: 'pages/cart/index' })
  const { useAddressForm } = await import('./use-address-form')
  const { editAddress } = await import('../../open-form')
  const { result: { form } } = await mountHook(useAddressForm)
  await logIn(services, owner)
  const [{ address_id, address }] = owner.addresses
  await editAddress({ address_id, address, consignee: '林小禾' } as never)
  await logIn(services, reader)
  await fire('load', pages.stack.at(-1)!.options)
  expect(form.consignee).toBe(consignee)
})
