/*
 * Builds the home tab's modules as one list in a fixed order, each with a `module_key` and data
 * shaped for that key. Posters become adverts, and their picture URLs are built from the request's
 * headers, which is why these are passed down to the helpers. Categories come from the chain, and
 * the day of the recipe plan from its clock.
 */
import type { IncomingHttpHeaders } from 'node:http'
import type { CallContext } from '../core'
import type { Poster } from '../data/home'
import { fileUrl } from '../core'
import { isoDay } from '../data/days'
import { BANNERS, SCENES_OF_EATING, TOPICS, TRIALS, WAIST_ADVERT } from '../data/home'
import { RECIPES } from '../data/recipes'

const homePicture = (headers: IncomingHttpHeaders, name: string) => fileUrl(headers, `xcx/home/${name}.png`)

/**
 * The poster's id also names its picture, so a poster with the id "a1" needs the file
 * `xcx/home/a1.png`.
 */
export function advert({ id, name, path }: Poster, headers: IncomingHttpHeaders) {
  return { advert_id: id, name, pic_url: homePicture(headers, id), path, pathurl: '', appid: '' }
}

/** What the home tab shows between its header and the recommendations. */
export function homeModules({ chain, headers }: CallContext) {
  // Banners are mapped separately below, because they add a colour to the advert.
  const adverts = (posters: Poster[]) => posters.map(one => advert(one, headers))
  return [
    { module_key: 'roll', data: BANNERS.map(one => ({ ...advert(one, headers), bg_top_color: one.colours[0], back_ground_pic_url: '' })) },
    { module_key: 'category', data: { advert_list: chain.goods.categories.map(({ category_id, name, icon }) => ({
      advert_id: category_id,
      name,
      pic_url: fileUrl(headers, `xcx/category/${icon}.png`),
      path: `/pages/products/sub/index?category_id=${category_id}`,
    })) } },
    { module_key: 'scene_guide', data: {
      desc: { name: '省心餐桌', desc: '今天吃什么' },
      category: SCENES_OF_EATING.map(([id, name]) => ({ id, name, image: homePicture(headers, id) })),
    } },
    { module_key: 'try_activity', name: '试吃有礼', desc: '写测评得积分', data: adverts(TRIALS) },
    { module_key: 'topic', data: adverts(TOPICS) },
    { module_key: 'cook_book_plan', name: '一周菜谱', desc: '跟着做', data: {
      id: RECIPES[0].id,
      image: homePicture(headers, 'cookbook'),
      plan_date: isoDay(chain.clock.now()),
    } },
    { module_key: 'waistad', data: adverts([WAIST_ADVERT]) },
  ]
}
