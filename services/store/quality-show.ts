/*
 * Answers one call with a list of goods and their check dates, counted back from the chain's
 * clock, plus addresses of pictures and a film.
 */
import type { CallContext, Calls } from '../core'
import { fileUrl } from '../core'
import { dayName } from '../data/days'

/**
 * The order decides the dates: the first three goods get today, the next three yesterday, the last
 * two the day before.
 */
const TESTED = ['上海青 300g', '沙瓤西红柿 500g', '鲜活基围虾 300g', '黑猪五花肉 350g', '红颜草莓 300g', '谷物鲜鸡蛋 10枚', '东海大黄鱼 400g', '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg']

function getQualityShow(_: unknown, { headers, chain }: CallContext) {
  const picture = (name: string) => fileUrl(headers, `xcx/quality-show/${name}.png`)
  return {
    qc_records: TESTED.map((goods_name, at) => ({ check_date: dayName(chain.clock.now(), -Math.floor(at / 3)), goods_name })),
    images: ['banner', 'end', 'film', 'story'].map(picture),
    videos: [fileUrl(headers, 'xcx/goods-page/dish.mp4')],
  }
}

export const qualityShowCalls: Calls = {
  'api/foodquicktestingrecord/generalwarehouse': getQualityShow,
}
