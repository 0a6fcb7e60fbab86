import { expect, it } from 'vitest'
import { createHost, logIn, mountHook, openServices } from '../../../../../tests/host'

const services = await openServices()

it('deletes a second address while the first one is on its way, and each of them once', async () => {
  createHost({ services })
  const [member] = services.chain.members.all
  const [first, second, third] = member.addresses
  const { useAddressUpkeep } = await import('./use-address-upkeep')
  const { result: { deletingId, remove } } = await mountHook(useAddressUpkeep)
  await logIn(services, member)

  await Promise.all([first, second, first].map(({ address_id }) => {
    deletingId.value = address_id
    return remove()
  }))
  expect(member.addresses).toEqual([third])
  expect(services.callsTo('api/address/delete')).toHaveLength(2)
})
