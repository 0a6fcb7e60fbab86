interface ServiceCity {
  id: string
  name: string
  fullname: string
  store: { name: string, longitude: number, latitude: number }
}

/** The cities that the chain serves. Each has one store whose position stands for the city. */
export const SERVICE_CITIES: readonly ServiceCity[] = [
  { id: '1', name: '厦门', fullname: '厦门市', store: { name: '禾岚会展店', longitude: 118.189563, latitude: 24.475241 } },
  { id: '2', name: '泉州', fullname: '泉州市', store: { name: '禾岚万安店', longitude: 118.567097, latitude: 24.938931 } },
  { id: '3', name: '漳州', fullname: '漳州市', store: { name: '禾岚龙文店', longitude: 117.697605, latitude: 24.498126 } },
  { id: '4', name: '深圳', fullname: '深圳市', store: { name: '禾岚侨香店', longitude: 113.990769, latitude: 22.552133 } },
  { id: '5', name: '大连', fullname: '大连市', store: { name: '禾岚星海店', longitude: 121.57614, latitude: 38.879704 } },
]
