import type { ElementNode, NodeTransform, TemplateChildNode } from '@vue/compiler-core'
import { NodeTypes } from '@vue/compiler-core'

/**
 * The mini program's screen gets the value of every condition. Of a whole record it needs to know
 * only that it is there: `v-if="cart"` would send the cart.
 */
export const flagConditions: NodeTransform = (node) => {
  // Before the compiler's own work, which starts at the elements.
  if (node.type === NodeTypes.ROOT)
    node.children.forEach(flag)
}

function flag(node: TemplateChildNode) {
  if (node.type !== NodeTypes.ELEMENT)
    return
  node.props.forEach(flagProp)
  node.children.forEach(flag)
}

function flagProp(prop: ElementNode['props'][number]) {
  if (prop.type !== NodeTypes.DIRECTIVE || !['if', 'else-if'].includes(prop.name) || prop.exp?.type !== NodeTypes.SIMPLE_EXPRESSION)
    return
  // What was parsed of the old text is no longer true.
  prop.exp = { ...prop.exp, content: `!!(${prop.exp.content})`, ast: undefined }
}
