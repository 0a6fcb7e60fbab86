import { CITY_ROWS } from '../../src/pages/subpackages/address-manage/city/city-rows'

export interface Position { latitude: number, longitude: number }

interface Place extends Position { name: string }

interface City extends Place {
  nation: string
  province: string
  /** The city's administrative code; 0 abroad. A district's code is this plus its place in `districts`, from 1 on. */
  adcode: number
  districts: Place[]
}

const place = (name: string, latitude: number, longitude: number): Place => ({ name, latitude, longitude })

function china(province: string, adcode: number, city: Place, districts: Place[]): City {
  return { nation: '中国', province, adcode, ...city, districts }
}

function abroad(nation: string, city: Place): City {
  return { nation, province: '', adcode: 0, ...city, districts: [] }
}

/** The cities that the chain serves, by the ids that addresses use for them. */
export const SERVED_CITIES: Record<string, City> = {
  1: china('福建省', 350200, place('厦门市', 24.479833, 118.089425), [
    place('思明区', 24.462, 118.145),
    place('海沧区', 24.4846, 118.0328),
    place('湖里区', 24.5127, 118.1468),
    place('集美区', 24.5759, 118.0972),
    place('同安区', 24.7231, 118.152),
    place('翔安区', 24.6185, 118.2481),
  ]),
  2: china('福建省', 350500, place('泉州市', 24.874132, 118.675675), [
    place('鲤城区', 24.9077, 118.5869),
    place('丰泽区', 24.8914, 118.6131),
    place('洛江区', 24.9398, 118.6706),
    place('晋江市', 24.7818, 118.5519),
    place('南安市', 24.9604, 118.3863),
  ]),
  3: china('福建省', 350600, place('漳州市', 24.512948, 117.647481), [
    place('芗城区', 24.5109, 117.6536),
    place('龙文区', 24.5032, 117.7097),
    place('龙海区', 24.4468, 117.8178),
  ]),
  4: china('广东省', 440300, place('深圳市', 22.543096, 114.057865), [
    place('罗湖区', 22.5484, 114.1315),
    place('福田区', 22.5216, 114.0551),
    place('南山区', 22.5329, 113.9304),
    place('宝安区', 22.5553, 113.8839),
    place('龙华区', 22.6969, 114.0449),
  ]),
  5: china('辽宁省', 210200, place('大连市', 38.914003, 121.614682), [
    place('中山区', 38.9186, 121.6448),
    place('西岗区', 38.9147, 121.6125),
    place('沙河口区', 38.9045, 121.594),
    place('甘井子区', 38.9535, 121.5258),
  ]),
}

const OTHER_CITIES = [
  china('北京市', 110100, place('北京市', 39.904989, 116.405285), [place('东城区', 39.9288, 116.4164), place('朝阳区', 39.9215, 116.4431)]),
  china('上海市', 310100, place('上海市', 31.231706, 121.472644), [place('黄浦区', 31.2228, 121.4903), place('浦东新区', 31.2215, 121.5447)]),
  china('福建省', 350100, place('福州市', 26.075302, 119.306239), [place('鼓楼区', 26.0823, 119.2999)]),
  china('福建省', 350800, place('龙岩市', 25.091603, 117.02978), [place('新罗区', 25.0987, 117.0372)]),
  china('广东省', 440100, place('广州市', 23.125178, 113.280637), [place('越秀区', 23.1292, 113.2668), place('天河区', 23.1246, 113.3612)]),
  china('四川省', 510100, place('成都市', 30.659462, 104.065735), [place('锦江区', 30.6577, 104.0808)]),
  abroad('日本', place('东京都', 35.6895, 139.6917)),
  abroad('新加坡', place('新加坡', 1.3521, 103.8198)),
  abroad('美国', place('旧金山', 37.7749, -122.4194)),
  abroad('法国', place('巴黎', 48.8566, 2.3522)),
]

/** Metres between two positions. */
export function metresBetween(one: Position, other: Position) {
  const radians = (degrees: number) => degrees * Math.PI / 180
  const halfChord = Math.sin(radians(other.latitude - one.latitude) / 2) ** 2
    + Math.cos(radians(one.latitude)) * Math.cos(radians(other.latitude)) * Math.sin(radians(other.longitude - one.longitude) / 2) ** 2
  return Math.round(12742000 * Math.asin(Math.sqrt(halfChord)))
}

export function nearest<T extends Position>(position: Position, places: T[]): T | undefined {
  return places.reduce<T | undefined>((best, one) =>
    !best || metresBetween(position, one) < metresBetween(position, best) ? one : best, undefined)
}

/** The names of the provinces, by the first two digits of their administrative codes. */
const PROVINCES: Record<string, string> = {
  11: '北京市',
  12: '天津市',
  13: '河北省',
  14: '山西省',
  15: '内蒙古自治区',
  21: '辽宁省',
  22: '吉林省',
  23: '黑龙江省',
  31: '上海市',
  32: '江苏省',
  33: '浙江省',
  34: '安徽省',
  35: '福建省',
  36: '江西省',
  37: '山东省',
  41: '河南省',
  42: '湖北省',
  43: '湖南省',
  44: '广东省',
  45: '广西壮族自治区',
  46: '海南省',
  50: '重庆市',
  51: '四川省',
  52: '贵州省',
  53: '云南省',
  54: '西藏自治区',
  61: '陕西省',
  62: '甘肃省',
  63: '青海省',
  64: '宁夏回族自治区',
  65: '新疆维吾尔自治区',
  71: '台湾省',
  81: '香港特别行政区',
  82: '澳门特别行政区',
}

const KNOWN_CITIES = [...Object.values(SERVED_CITIES), ...OTHER_CITIES]

/** The other cities that a customer can choose. The map knows only one district in each. */
const FURTHER_CITIES = CITY_ROWS
  .filter(([, name]) => !KNOWN_CITIES.some(city => city.name === name))
  .map(([id, name, , latitude, longitude]) =>
    china(PROVINCES[id.slice(0, 2)], Number(id), place(name, latitude, longitude), [place('市辖区', latitude, longitude)]))

const ALL_CITIES = [...KNOWN_CITIES, ...FURTHER_CITIES]
const ALL_DISTRICTS = ALL_CITIES.flatMap(city => (city.districts.length ? city.districts : [city])
  .map((district, index) => ({ ...district, city, adcode: city.adcode ? city.adcode + index + 1 : 0 })))

/** The ids that addresses use for a city and its district. Only served cities have an id other than their code. */
export function findIds(cityName: string, districtName: string) {
  const city = ALL_CITIES.find(({ name }) => name === cityName)
  if (!city)
    return
  const [served] = Object.entries(SERVED_CITIES).find(([, one]) => one === city) ?? []
  const district = city.districts.findIndex(({ name }) => name === districtName)
  return {
    city_id: served ?? String(city.adcode),
    district_id: String(city.adcode + district + 1),
    province_id: String(Math.floor(city.adcode / 10000) * 10000),
  }
}

/** The names of a district, its city and its province, by the district's id. For a city's code, `district` is empty. */
export function findNames(districtId: string) {
  const code = Number(districtId)
  const city = ALL_CITIES.find(({ adcode, districts }) => adcode && code >= adcode && code <= adcode + districts.length)
  return city && { province: city.province, city: city.name, district: city.districts[code - city.adcode - 1]?.name ?? '' }
}

/** The district nearest to a position, with its city. */
export function districtAt(position: Position) {
  return nearest(position, ALL_DISTRICTS)!
}

const STREETS = ['湖滨南路', '莲前东路', '中山路', '新华街', '文园路', '建设大道', '滨海路', '环岛路', '学府路', '金桥路', '体育路', '和平街']
const ESTATES = ['阳光花园', '海景苑', '锦绣家园', '绿洲小区', '书香名邸', '翠湖湾', '云顶公寓', '华庭', '金色年华', '东方明珠', '碧水湾', '和园']

/** Invents a street and estates for a position: always the same there, but another house number some 50 metres on. */
export function houseAt({ latitude, longitude }: Position) {
  const row = Math.floor(latitude * 250)
  const column = Math.floor(longitude * 250)
  const house = Math.abs(Math.floor(latitude * 2500) + Math.floor(longitude * 2500)) % 200 + 1
  const pick = (names: string[], offset: number) => names[Math.abs(row * 7 + column * 3 + offset) % names.length]
  return {
    street: `${pick(STREETS, 0)}${house}号`,
    estates: [0, 5, 2].map(offset => `${pick(ESTATES, offset)}${house % 20 + 1}栋`),
  }
}

const AREAS = ['莲前', '湖滨', '中山', '新华', '文园', '滨海', '环岛', '学府', '金桥', '体育', '和平', '城南']
const BLOCK = 1 / 500

/** Invents the estate of a block. The map consists of blocks of some 200 metres, each with one estate. */
function estateAt(row: number, column: number) {
  const position = { latitude: Number(((row + 0.5) * BLOCK).toFixed(6)), longitude: Number(((column + 0.5) * BLOCK).toFixed(6)) }
  const name = AREAS[Math.abs(row * 5 + column) % AREAS.length] + ESTATES[Math.abs(row + column * 7) % ESTATES.length]
  return { ...position, name }
}

function estatesWithin(blocks: number, { latitude, longitude }: Position): Place[] {
  const offsets = Array.from({ length: 2 * blocks + 1 }, (_, place) => place - blocks)
  return offsets.flatMap(row => offsets.map(column =>
    estateAt(Math.floor(latitude / BLOCK) + row, Math.floor(longitude / BLOCK) + column)))
}

export const estatesAround = (position: Position) => estatesWithin(3, position)

/**
 * Searches a city for estates with `keyword` in their name. If there are none, invents a place of that name in each
 * district, but only for Chinese keywords.
 */
export function findPlaces(cityName: string, keyword: string): Place[] {
  const { districts = [] } = ALL_CITIES.find(({ name }) => name === cityName) ?? {}
  const estates = districts.flatMap(district => estatesWithin(8, district)).filter(({ name }) => name.includes(keyword))
  if (estates.length || !/^\p{Script=Han}{2,}$/u.test(keyword))
    return estates
  return districts.map(district => ({ ...district, name: `${keyword}（${district.name}）` }))
}
