import type { Calls } from '../core'
import type { Position } from '../data/places'
import { districtAt, estatesAround, findPlaces, houseAt, metresBetween } from '../data/places'
import { pageOf } from '../records'

export const placeCalls: Calls = {
  'api/address/explore': explore,
  'api/address/search': search,
}

type FoundPlace = Position & { name: string }

const PAGE_SIZE = 10

function explore({ latitude, longitude, page }: Position & { page: number }) {
  const centre = { latitude, longitude }
  return answer(estatesAround(centre), page, centre)
}

interface SearchFields extends Partial<Position> {
  keyword: string
  city: string
  page: number
}

/** The nearest places first, if the phone has sent its position. */
function search({ keyword, city, page, latitude, longitude }: SearchFields) {
  const position = latitude && longitude ? { latitude, longitude } : undefined
  return answer(findPlaces(city, keyword), page, position)
}

/** An answer in the map provider's own format, which the store service passes on. */
function answer(places: FoundPlace[], page: number, centre?: Position) {
  const distanceOf = (place: Position) => centre ? metresBetween(centre, place) : 0
  return {
    status: 0,
    message: 'query ok',
    request_id: Math.random().toString(16).slice(2),
    count: places.length,
    data: pageOf(places.sort((one, other) => distanceOf(one) - distanceOf(other)), { page, count: PAGE_SIZE })
      .map(place => ({ ...describe(place), ...(centre && { _distance: distanceOf(place) }) })),
  }
}

function describe({ name, latitude, longitude }: FoundPlace) {
  const { city, name: district } = districtAt({ latitude, longitude })
  return {
    id: `${latitude},${longitude}`,
    title: name,
    address: `${city.province}${city.name}${district}${houseAt({ latitude, longitude }).street}`,
    location: { lat: latitude, lng: longitude },
    ad_info: { province: city.province, city: city.name, district },
  }
}
