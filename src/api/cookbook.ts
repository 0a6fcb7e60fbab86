import type { GoodsItem } from './goods'
import type { RecipeCard } from './goods-detail'
import type { DeliveryType } from '@/constants/delivery'
import type { Numeric } from '@/utils/numeric'
import type { CallOptions } from '@/utils/request/request'
import { requestClient } from '@/utils/request/request'

export interface Recipe {
  id: string
  name: string
  /** Stands before the name, on a ground of the second field's colour. */
  tags?: string
  tags_bg_color?: string
  description?: string
  /** Takes the picture's place. */
  video?: string
  image?: string
  /** How much the foods are for, in words. */
  usage_num?: Numeric
  foods_materials_name_array?: string[] | null
  foods_condiment_name_array?: string[] | null
  cooking_step?: CookingStep[] | null
  /** What the store has of the foods; one without a `goods_id` is not sold. */
  foods_materials?: GoodsItem[] | null
  foods_condiment?: GoodsItem[] | null
}

export interface CookingStep {
  image: string
  remark: string
}

/** The first level holds the second one, and that one the recipes. */
export interface RecipeCategory {
  id: number | string
  name: string
  image: string
  children?: RecipeCategory[] | null
}

interface RecipeBody {
  store_id: number
  delivery_type: DeliveryType
}

/** The recipe of a day ("YYYY-MM-DD"); null when none is planned. */
export function getPlannedRecipe(body: RecipeBody & { plan_date: string }, options?: CallOptions) {
  return requestClient.post<Recipe | null>('/api/cookbook/getdetailbyidorplandate', body, options)
}

export function getRecipe(body: RecipeBody & { cook_book_id: string }, options?: CallOptions) {
  return requestClient.post<Recipe | null>('/api/cookbook/getdetailbycookbookid', body, options)
}

/** Only categories with something in them. */
export async function getCookbookAllCategory(body: { company_id: number }, options?: CallOptions) {
  const categories = await requestClient.post<RecipeCategory[] | null>('/api/cookbook/allcategory', body, options)
  return Array.isArray(categories) ? categories.filter(({ children }) => children?.length) : []
}

export function getCookbooksByCategoryId(body: { category_id: number }, options?: CallOptions) {
  return requestClient.post<RecipeCard[] | null>('/api/cookbook/getbycategoryid', body, options)
}

export function getRecommendedRecipes(body: { store_id: number }, options?: CallOptions) {
  return requestClient.post<RecipeCard[] | null>('/api/cookbook/recommend', body, options)
}

export function searchRecipes(body: { store_id: number, name: string, page: number, count: number }, options?: CallOptions) {
  return requestClient.post<RecipeCard[] | null>('/api/cookbook/search', body, options)
}
