import { SERVICE_CITIES } from '../../src/constants/service-cities'
import { journey } from './journey'

const storeOf = (city: string) => SERVICE_CITIES.find(({ name }) => name === city)!.store.name

journey('follows the customer from city to city, and serves who cannot or will not be located', async ({ app }) => {
  await app.open()
  for (const [place, city] of [['泉州', '泉州'], ['深圳', '深圳'], ['拒绝授权', '厦门'], ['没有信号', '厦门']]) {
    await app.choose('location', place)
    await app.open()
    await app.text(storeOf(city)).waitFor()
    await app.screenshot(place)
  }
})
