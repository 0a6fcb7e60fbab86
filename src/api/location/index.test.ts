import { expect, it, vi } from 'vitest'
import { startServices } from '../../../services/server'
import { createHost } from '../../../tests/host'

it.each([
  { options: {}, query: '' },
  { options: { getPoi: true }, query: '&get_poi=1' },
  {
    options: { poiOptions: { addressFormat: true, radius: 500, policy: 2, orderby: true } },
    query: '&get_poi=1&poi_options=address_format=short;radius=500;policy=2;orderby=_distance',
  },
])('asks the geocoder for a position$query', async ({ options, query }) => {
  const request = vi.spyOn(uni, 'request')
  const { fetchReverseGeocode } = await import('./index')
  fetchReverseGeocode({ latitude: 24.5, longitude: 118.1, ...options }).catch(() => {})
  expect(request.mock.calls[0][0].url).toMatch(/\?location=24\.5,118\.1&key=[A-Z0-9-]{35}/)
  expect(request.mock.calls[0][0].url.split(/key=[A-Z0-9-]{35}/)[1]).toBe(query)
})

it('fails when the geocoder answers nothing', async () => {
  vi.spyOn(uni, 'request').mockImplementation(({ success }) => {
    success?.({ statusCode: 200, data: null as unknown as string, header: {}, cookies: [], errMsg: '' })
    return {} as UniApp.RequestTask
  })
  const { fetchReverseGeocode } = await import('./index')
  await expect(fetchReverseGeocode({ latitude: 24.5, longitude: 118.1 })).rejects.toMatchObject({ statusCode: 200 })
})

it('reports and throws what the place services refuse', async () => {
  const services = await startServices()
  createHost({ services })
  const { initErrorReporting } = await import('@/utils/report')
  const { checkPlaceApiResult } = await import('./index')
  initErrorReporting()
  const good = { status: 0, message: 'ok', request_id: 'a', data: [1] }
  expect(checkPlaceApiResult(good)).toBe(good)

  const refused = { status: 311, message: 'key格式错误', request_id: 'b' }
  expect(() => checkPlaceApiResult(refused)).toThrow(expect.objectContaining(refused))
  await vi.waitFor(() => expect(services.chain.errorReports).toEqual([
    expect.stringContaining('腾讯地图地点接口错误: status=311 message=key格式错误 request_id=b'),
  ]))
  await services.stop()
})
