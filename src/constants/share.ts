import { appConfig } from './app'

/** In WeChat, of whatever has no card of its own. */
export const HOME_CARD = { title: appConfig.slogan, path: '/pages/index/index', imageUrl: `${appConfig.imageUrl}/imgs/share.jpg` }
