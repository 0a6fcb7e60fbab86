import type { DirectiveNode, ElementNode, NodeTransform, TemplateChildNode } from '@vue/compiler-core'
import { NodeTypes } from '@vue/compiler-core'

/**
 * The mini program's screen gets the value of every condition. Of a whole record it needs to know
 * only that it is there: `v-if="cart"` would send the cart. And it gets them all at once: of
 * `v-else-if="!list.length"` after `v-if="!list"` it would ask a list that is not there.
 */
export const flagConditions: NodeTransform = (node) => {
  // Before the compiler's own work, which starts at the elements.
  if (node.type === NodeTypes.ROOT)
    flagAll(node.children)
}

function flagAll(siblings: TemplateChildNode[]) {
  /** What was false for the present condition to be asked. */
  let former: string[] = []
  for (const node of siblings) {
    if (node.type !== NodeTypes.ELEMENT)
      continue
    const condition = findCondition(node)
    if (condition?.exp?.type === NodeTypes.SIMPLE_EXPRESSION) {
      const { content } = condition.exp
      former = condition.name === 'if' ? [] : former
      // What was parsed of the old text is no longer true.
      condition.exp = { ...condition.exp, content: [...former.map(other => `!(${other})`), `!!(${content})`].join('&&'), ast: undefined }
      former.push(content)
    }
    flagAll(node.children)
  }
}

function findCondition({ props }: ElementNode) {
  return props.find((prop): prop is DirectiveNode => prop.type === NodeTypes.DIRECTIVE && ['if', 'else-if'].includes(prop.name))
}
