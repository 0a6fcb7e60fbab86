import type { RecipeCard } from '@/api/goods-detail'
import { openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

export const openRecipe = ({ id, name }: RecipeCard) => openPage(pageUrl('/pages/subpackages/cookbook/detail/index', { id, name }))
