import { appConfig } from './app'

/** The card that WeChat shows when a customer shares something that has no card of its own. */
export const HOME_CARD = { title: appConfig.slogan, path: '/pages/index/index', imageUrl: `${appConfig.imageUrl}/imgs/share.jpg` }
