import { expect, it, vi } from 'vitest'
import { createHost, mountHook, openServices } from '../../../tests/host'

const services = await openServices()

it('tells an open city by its id or else its name, and asks for the list once', async () => {
  createHost({ services })
  const { useServiceCity } = await import('./use-service-city')
  const { result: { data, isServiceCity, checkServiceCity } } = await mountHook(useServiceCity)
  expect([isServiceCity.value, checkServiceCity({ name: '厦门市' })]).toEqual([false, false])

  await vi.waitFor(() => expect(data.value).toHaveLength(5))
  expect(isServiceCity.value).toBe(true)
  expect(checkServiceCity({ id: 3 })).toBe(true)
  expect(checkServiceCity({ id: '3', name: '北京市' })).toBe(true)
  expect(checkServiceCity({ id: 99, name: '厦门市' })).toBe(false)
  expect(checkServiceCity({ name: '北京市' })).toBe(false)

  await mountHook(useServiceCity)
  expect(services.callsTo('api/store/getopencity')).toHaveLength(1)
})
