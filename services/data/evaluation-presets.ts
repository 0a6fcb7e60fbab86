/*
 * Holds the fixed remarks, prompts and questions offered to a customer who evaluates goods, a
 * store, a rider or a taste test. Goods and store presets get their star number from their
 * position through `byStars`, while rider presets carry a satisfaction level instead.
 */
import type { TagPreset, TryDimension } from '../../src/api/order-evaluation'

type Preset = [tags: string[], prompt: string]

/**
 * The order of the rows matters: the first becomes one star, the fifth five.
 */
function byStars(presets: Preset[]): TagPreset[] {
  return presets.map(([pre_evaluation, reply_prompt], at) => ({ star_num: at + 1, pre_evaluation, reply_prompt }))
}

/** Ready-made remarks about goods for one to five stars, each with a prompt for the customer's own words. */
export const GOODS_PRESETS = byStars([
  [['不新鲜', '包装破损', '和描述不符', '分量不足'], '很抱歉让您失望了，请告诉我们哪里不好'],
  [['不太新鲜', '包装一般', '分量偏少'], '请告诉我们哪里还不够好'],
  [['一般般', '价格偏高'], '说说哪里可以做得更好'],
  [['新鲜', '分量足', '包装好'], '说说您喜欢它的地方'],
  [['非常新鲜', '味道好', '分量足', '包装好', '会回购'], '真好！和邻居们分享一下它的味道和做法吧'],
])

export const STORE_PRESETS = byStars([
  [['态度差', '商品漏装', '环境脏乱'], '很抱歉，请告诉我们发生了什么'],
  [['等待太久', '缺货多'], '请告诉我们哪里还不够好'],
  [['商品一般', '服务一般'], '说说门店哪里可以做得更好'],
  [['打包仔细', '商品齐全'], '说说您满意的地方'],
  [['打包仔细', '商品齐全', '态度好', '环境整洁'], '谢谢您！也可以夸夸店里的伙伴'],
])

/**
 * The levels don't rise with satisfaction: 1 is praise, 2 is complaints, and 3 lies between them.
 */
export const RIDER_PRESETS: TagPreset[] = [
  { satisfaction_level: 1, pre_evaluation: ['准时送达', '礼貌热情', '商品完好', '送货上门'], reply_prompt: '夸夸这位骑手吧' },
  { satisfaction_level: 2, pre_evaluation: ['送达超时', '态度不好', '商品洒漏'], reply_prompt: '很抱歉，请告诉我们发生了什么' },
  { satisfaction_level: 3, pre_evaluation: ['稍有延迟', '没有电话联系'], reply_prompt: '说说哪里可以做得更好' },
]

/**
 * Seeded answers in `trying` repeat these names: 咸淡, which has no options, gets stars, while 价格
 * gets the chosen option.
 */
export const QUESTIONNAIRE: TryDimension[] = [
  { primary_evaluation: '口味', type: '1', sub_evaluation: [{ name: '咸淡', type: 1 }, { name: '新鲜', type: 1 }] },
  { primary_evaluation: '用途', type: '2', sub_evaluation: [
    { name: '适合谁吃', type: 2, sub_evaluation: ['老人', '孩子', '上班族', '健身的人'] },
    { name: '价格', type: 1, sub_evaluation: ['偏贵', '合适', '实惠'] },
  ] },
]
