import { expect, it } from 'vitest'
import { nameIngredients } from './ingredients'

const HEADING = ['项目', '每100克', 'NRV%']
const TABLE = [HEADING, ['能量', '273千焦', '3%']]

it.each([
  [{ ingredient: '棉', isFood: false, nutrients: TABLE }, '材料成分', '材料'],
  [{ ingredient: '小麦粉', isFood: true, nutrients: TABLE }, '配料/营养成分', '营养/配料'],
  [{ ingredient: '小麦粉', isFood: true, nutrients: [HEADING] }, '配料', '配料'],
  [{ isFood: true, nutrients: TABLE }, '营养成分', '营养'],
  [{ isFood: true, nutrients: [HEADING] }, undefined, undefined],
])('names the slide of %o', (goods, title, label) => {
  expect(nameIngredients(goods)).toEqual(title && { title, label })
})
