import { baseParse, NodeTypes } from '@vue/compiler-core'
import { expect, it } from 'vitest'
import { flagConditions } from './flag-conditions'

/** Returns the value of each condition, as the mini program's view gets it. */
function conditionsOf(template: string, list?: unknown[]) {
  const root = baseParse(template)
  flagConditions(root, {} as Parameters<typeof flagConditions>[1])
  return root.children.flatMap(node => node.type === NodeTypes.ELEMENT ? node.props : [])
    .map(prop => prop.type === NodeTypes.DIRECTIVE && prop.exp?.type === NodeTypes.SIMPLE_EXPRESSION
      // eslint-disable-next-line no-new-func
      && new Function('list', `return ${prop.exp.content}`)(list))
}

const CHAIN = '<a v-if="!list" /> <b v-else-if="!list.length" /> <c v-else-if="list[0].name" />'

it.each([
  [undefined, [true, false, false]],
  [[], [false, true, false]],
  [[{ name: '草莓' }], [false, false, true]],
])('tells of %j which condition holds, and nothing else', (list, told) => {
  expect(conditionsOf(CHAIN, list)).toEqual(told)
})
