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

/** The city that the customer has chosen, which the city page sends to the page that opened it. */
export interface ChosenCity {
  name: string
  location: CityLocation
}

const CITIES: CityListEntry[] = CITY_ROWS.map(([id, fullname, pinyin, lat, lng]) => ({ id, fullname, pinyin, location: { lat, lng } }))

/** All cities, grouped by the first letter of their pinyin. */
export const CITY_SECTIONS = Object.entries(groupBy(CITIES, ({ pinyin }) => pinyin[0]))
  .map(([letter, cities]) => ({ letter, cities }))
  .sort((one, other) => one.letter < other.letter ? -1 : 1)

/** Finds the cities whose name or pinyin contains the typed text. */
export function findCities(typed: string) {
  const text = typed.trim().toLowerCase()
  return CITIES.filter(({ fullname, pinyin }) => fullname.includes(text) || pinyin.includes(text))
}
