import type { DirectiveNode, ElementNode, NodeTransform, TemplateChildNode } from '@vue/compiler-core'
import { NodeTypes } from '@vue/compiler-core'

/**
 * Turns conditions into booleans, because the mini program sends their values to its view: `v-if="cart"` would send the
 * whole cart. It also evaluates all of them at once, so each one first checks that those before it are false:
 * `v-else-if="!list.length"` after `v-if="!list"` would fail without a list.
 */
export const flagConditions: NodeTransform = (node) => {
  // Changes all conditions at the root, before the compiler starts on the elements.
  if (node.type === NodeTypes.ROOT)
    flagAll(node.children)
}

function flagAll(siblings: TemplateChildNode[]) {
  /** The conditions before the current one in its `v-if` chain. */
  let former: string[] = []
  for (const node of siblings) {
    if (node.type !== NodeTypes.ELEMENT)
      continue
    const condition = findCondition(node)
    if (condition?.exp?.type === NodeTypes.SIMPLE_EXPRESSION) {
      const { content } = condition.exp
      former = condition.name === 'if' ? [] : former
      // `ast` belongs to the old text, so it is removed.
      condition.exp = { ...condition.exp, content: [...former.map(other => `!(${other})`), `!!(${content})`].join('&&'), ast: undefined }
      former.push(content)
    }
    flagAll(node.children)
  }
}

function findCondition({ props }: ElementNode) {
  return props.find((prop): prop is DirectiveNode => prop.type === NodeTypes.DIRECTIVE && ['if', 'else-if'].includes(prop.name))
}
