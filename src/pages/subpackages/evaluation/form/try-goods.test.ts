import type { DimensionAnswer, TryDimension } from '@/api/order-evaluation'
import { describe, expect, it } from 'vitest'
import { newOpinion } from './opinion'
import { createDimensions, getTryGoodsHint, getTryGoodsState, tellGap, toTryGoodsOpinion, TryGoodsState } from './try-goods'

const QUESTIONS: TryDimension[] = [
  { primary_evaluation: '口味', type: '1', sub_evaluation: [{ name: '咸淡', type: 1 }] },
  { primary_evaluation: '用途', type: '2', sub_evaluation: [{ name: '适合谁吃', type: 2, sub_evaluation: ['老人', '孩子'] }] },
]
const TASTE: DimensionAnswer = { primary_evaluation: '口味', star_num: 4, sub_evaluation: [{ name: '咸淡', star_num: 3 }] }
const USE: DimensionAnswer = { primary_evaluation: '用途', star_num: '5', sub_evaluation: [{ name: '适合谁吃', sub_evaluation: ['孩子'] }] }

describe('a goods for trying out', () => {
  it.each([
    ['nothing', [], '', TryGoodsState.NOT_RATED, ''],
    ['blanks alone', [], ' \n', TryGoodsState.NOT_RATED, ''],
    ['words without stars', [], '好吃', TryGoodsState.PARTLY_RATED, '请为“口味”打分'],
    ['one of two sides', [TASTE], '', TryGoodsState.PARTLY_RATED, '请为“用途”打分'],
    ['a side without its stars for a question', [{ ...TASTE, sub_evaluation: [] }, USE], '', TryGoodsState.SUB_ITEMS_MISSING, '请评价“咸淡”'],
    ['a side without a chosen option', [TASTE, { ...USE, sub_evaluation: [] }], '', TryGoodsState.SUB_ITEMS_MISSING, '请评价“适合谁吃”'],
    ['everything', [TASTE, USE], '', TryGoodsState.COMPLETE, ''],
  ])('knows how far the customer is with %s', (_, answers, content, state, gap) => {
    const dimensions = createDimensions(QUESTIONS, answers)
    const words = { content, pictures: [] }
    expect([getTryGoodsState(dimensions, words), tellGap(dimensions, words)]).toEqual([state, gap])
  })

  it('never keeps an order waiting for a goods without questions', () => {
    expect(getTryGoodsState([], { content: '好吃', pictures: [] })).toBe(TryGoodsState.NOT_RATED)
  })

  it('sends the answers as they were saved', () => {
    const opinion = toTryGoodsOpinion('7', createDimensions(QUESTIONS, [TASTE, USE]), { ...newOpinion(), content: ' 好吃 ' })
    expect(opinion).toEqual({ goods_id: '7', is_try_activity_goods: 1, content: '好吃', pic_url: [], pre_evaluation: [TASTE, { ...USE, star_num: 5 }] })
  })

  it.each([
    [48, 1, '您的评价还需补充2字和2张图片， 建议完善后再提交吧！'],
    [49, 3, '您的评价目前为49字，距离50字还差一些哦。 建议补充后再提交吧！'],
    [50, 2, '您的评价还未达到3张的要求。 建议补足图片后再提交吧！'],
    [50, 3, ''],
  ])('advises on %i characters and %i pictures', (length, pictures, hint) => {
    expect(getTryGoodsHint('🍓'.repeat(length), pictures)).toBe(hint)
  })
})
