import { appConfig } from '@/constants/app'

/** Leads to the categories by the name that their page had in the mini program before. */
export function getShareCard() {
  return { title: appConfig.slogan, path: '/pages/shop/productsListIndex', imageUrl: `${appConfig.imageUrl}/imgs/share.jpg` }
}
