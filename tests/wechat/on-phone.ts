import type { WeChat } from './wechat'
import { journey } from '../journeys/journey'
import { MiniProgramApp } from './app'

/** A journey that can also use WeChat itself, as `phone`. */
export const onPhone = journey.extend<{ phone: WeChat }>({
  phone: async ({ app }, use) => {
    if (!(app instanceof MiniProgramApp))
      throw new Error('Only the mini program runs in WeChat')
    await use(app.phone)
  },
})
