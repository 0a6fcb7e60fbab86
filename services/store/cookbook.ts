import type { CallContext, Calls } from '../core'
import type { Dish } from '../data/recipes'
import type { PageFields } from '../records'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { isoDay } from '../data/days'
import { KEPT_CATEGORY, KEPT_RECIPES, planOf, RECIPE_CATEGORIES, RECIPES } from '../data/recipes'
import { pageOf } from '../records'
import { goodsRecord } from './goods-record'
import { isSold, viewerOf } from './viewer'

const pageFile = ({ headers }: Pick<CallContext, 'headers'>, path: string) => fileUrl(headers, `xcx/goods-page/${path}`)
const dishPicture = (context: Pick<CallContext, 'headers'>, name: string) => pageFile(context, `dish/${name}.png`)
const filmOf = ({ hasFilm }: Dish, context: Pick<CallContext, 'headers'>) => hasFilm ? pageFile(context, 'dish.mp4') : ''

/** The record of a recipe in a list. */
export function recipeCard(dish: Dish, context: CallContext) {
  const { id, name, picture, difficulty, minutes, goods } = dish
  return {
    id,
    name,
    image: dishPicture(context, picture),
    video: filmOf(dish, context),
    cooking_difficulty: difficulty,
    cooking_long_time: `${minutes}分钟`,
    cooking_materials_all_name: goods.join('、'),
  }
}

/** The goods that the store sells for a food of the recipe, or only the food's name if there is none. */
function foodRecord(food: string, viewer: Viewer) {
  const goods = viewer.chain.goods.all.find(one => one.name.startsWith(`${food} `) && !one.batchOf && isSold(one, viewer))
  return goods ? goodsRecord(goods, viewer) : { name: food }
}

function recipeRecord(dish: Dish, viewer: Viewer) {
  const { id, name, tag = '', picture, goods, condiments, steps, minutes } = dish
  return {
    id,
    name,
    tags: tag,
    tags_bg_color: tag ? '#FF6A13' : '',
    description: `${minutes}分钟就能上桌的${name}。食材一次配齐，跟着步骤做，新手也不会失手。`,
    video: filmOf(dish, viewer),
    image: dishPicture(viewer, picture),
    usage_num: '2人份',
    foods_materials_name_array: goods,
    foods_condiment_name_array: condiments,
    cooking_step: steps.map(({ picture, remark }) => ({ image: dishPicture(viewer, picture), remark })),
    foods_materials: goods.map(one => foodRecord(one, viewer)),
    foods_condiment: condiments.map(one => foodRecord(one, viewer)),
  }
}

function getPlanned({ plan_date, ...fields }: ViewFields & { plan_date: string }, context: CallContext) {
  const dish = planOf(plan_date, isoDay(context.chain.clock.now()))
  return dish ? recipeRecord(dish, viewerOf(context, fields)) : null
}

function getRecipe({ cook_book_id, ...fields }: ViewFields & { cook_book_id: string }, context: CallContext) {
  const dish = RECIPES.find(({ id }) => id === cook_book_id)
  if (!dish)
    throw new Refusal('菜谱已下架')
  return recipeRecord(dish, viewerOf(context, fields))
}

function getCategories(_: unknown, context: CallContext) {
  const record = ({ id, name, picture }: { id: number, name: string, picture: string }) => ({ id, name, image: dishPicture(context, picture) })
  return RECIPE_CATEGORIES.map(one => ({ ...record(one), children: one.children.map(child => ({ ...record(child), children: [] })) }))
}

function getOfCategory({ category_id }: { category_id: number }, context: CallContext) {
  const category = RECIPE_CATEGORIES.flatMap(({ children }) => children).find(({ id }) => id === category_id)
  const dishes = category_id === KEPT_CATEGORY ? KEPT_RECIPES : RECIPES.filter(dish => category?.has(dish))
  return dishes.map(dish => recipeCard(dish, context))
}

const getRecommended = (_: unknown, context: CallContext) => RECIPES.slice(0, 5).map(dish => recipeCard(dish, context))

function search({ name, ...page }: { name: string } & PageFields, context: CallContext) {
  const found = RECIPES.filter(dish => [dish.name, ...dish.goods].some(text => text.includes(name)))
  return pageOf(found, page).map(dish => recipeCard(dish, context))
}

export const cookbookCalls: Calls = {
  'api/cookbook/getdetailbyidorplandate': getPlanned,
  'api/cookbook/getdetailbycookbookid': getRecipe,
  'api/cookbook/allcategory': getCategories,
  'api/cookbook/getbycategoryid': getOfCategory,
  'api/cookbook/recommend': getRecommended,
  'api/cookbook/search': search,
}
