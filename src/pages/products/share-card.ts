import { HOME_CARD } from '@/constants/share'

/** The share card of the categories. Its path is the page's former one in the mini program, which still works. */
export const getShareCard = () => ({ ...HOME_CARD, path: '/pages/shop/productsListIndex' })
