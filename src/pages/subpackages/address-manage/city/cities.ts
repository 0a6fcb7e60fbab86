import { groupBy } from 'es-toolkit'
import { CITY_ROWS } from './city-rows'

export interface CityLocation {
  lat: number
  lng: number
}

export interface CityListEntry {
  id: string
  fullname: string
  pinyin: string
  location: CityLocation
}

/** What the city page answers the page that opened it. */
export interface ChosenCity {
  name: string
  location: CityLocation
}

const CITIES: CityListEntry[] = CITY_ROWS.map(([id, fullname, pinyin, lat, lng]) => ({ id, fullname, pinyin, location: { lat, lng } }))

/** By first letter. */
export const CITY_SECTIONS = Object.entries(groupBy(CITIES, ({ pinyin }) => pinyin[0]))
  .map(([letter, cities]) => ({ letter, cities }))
  .sort((one, other) => one.letter < other.letter ? -1 : 1)

/** By a part of the name or of its pinyin. */
export function findCities(typed: string) {
  const text = typed.trim().toLowerCase()
  return CITIES.filter(({ fullname, pinyin }) => fullname.includes(text) || pinyin.includes(text))
}
