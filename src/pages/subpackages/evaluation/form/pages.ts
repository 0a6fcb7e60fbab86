import { openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

const FOLDER = '/pages/subpackages/evaluation'

/** The page with the evaluations that the customer has sent. */
export const RATED_PAGE = pageUrl(`${FOLDER}/index`, { tab: 2 })

/** Shows one picture, such as an activity's rules, across the screen. */
export const openPicture = (imgUrl: string, title: string) => openPage(pageUrl(`${FOLDER}/strategy`, { imgUrl, title }))
