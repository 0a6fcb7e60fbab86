/*
 * Turns a coordinate from the query into an address and sends it as JSON, after checking the form
 * of the key and the range of the point. Errors are told by the `status` in the body, while the
 * HTTP status is 200 either way. A place in 中国 gets city, district and street; elsewhere those
 * fields stay empty and the city's name goes into `ad_level_1`.
 */
import type { RawService } from '../core'
import { districtAt, houseAt } from '../data/places'

/** The map provider's reverse geocoder, version 1, with the provider's own answer format. */
export const map: RawService = (request, response) => {
  const { searchParams } = new URL(request.url ?? '/', 'http://localhost')
  response.writeHead(200, { 'content-type': 'application/json' }).end(JSON.stringify(geocode(searchParams)))
}

const requestId = () => Math.random().toString(16).slice(2)
const refuse = (status: number, message: string) => ({ status, message, request_id: requestId() })

function geocode(query: URLSearchParams) {
  const key = query.get('key') ?? ''
  // A missing or incomplete location leaves NaN or undefined here, which the range check has to
  // catch.
  const [latitude, longitude] = (query.get('location') ?? '').split(',').map(Number.parseFloat)
  if (!/^(?:[A-Z0-9]{5}-){5}[A-Z0-9]{5}$/.test(key))
    return refuse(311, 'key格式错误')
  // Negated as a whole so that NaN is refused too: comparisons with NaN are false, and
  // Math.abs(undefined) is NaN. "95,10" fails by its latitude.
  if (!(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180))
    return refuse(310, '请求参数信息有误')

  const position = { latitude, longitude }
  const { city, name, adcode } = districtAt(position)
  const isHome = city.nation === '中国'
  const { street, estates } = houseAt(position)
  return {
    status: 0,
    message: 'query ok',
    request_id: requestId(),
    result: {
      location: { lat: latitude, lng: longitude },
      address: isHome ? `${city.province}${city.name}${name}${street}` : `${city.nation}${city.name}`,
      address_component: {
        nation: city.nation,
        province: city.province,
        city: isHome ? city.name : '',
        district: isHome ? name : '',
        ad_level_1: isHome ? '' : city.name,
        locality: '',
        street: isHome ? street : '',
      },
      ad_info: { adcode: String(adcode || ''), city: isHome ? city.name : '', location: { lat: city.latitude, lng: city.longitude } },
      ...(query.get('get_poi') === '1' && { pois: isHome ? estates.map(title => ({ title })) : [] }),
    },
  }
}
