import { HOME_CARD } from '@/constants/share'

/** Leads to the categories by the name that their page had in the mini program before. */
export const getShareCard = () => ({ ...HOME_CARD, path: '/pages/shop/productsListIndex' })
