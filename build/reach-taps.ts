import {
  ElementTypes,
  NodeTypes,
  type AttributeNode,
  type ElementNode,
  type NodeTransform,
  type TemplateChildNode,
} from '@vue/compiler-core'

const NATIVE = ['a', 'button', 'input', 'label', 'select', 'textarea', 'h1']
/** Blocks that hand their tap on to their outermost element. */
const HANDS_ON = /^van-field$|-(card|article|cover|position)$/

const isPlain = (node: ElementNode) => node.tagType === ElementTypes.ELEMENT
const has = (node: ElementNode, name: string) =>
  node.props.some((prop) =>
    prop.type === NodeTypes.ATTRIBUTE
      ? prop.name === name
      : prop.name === name || (prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION && prop.arg.content === name),
  )
const takesTap = (node: ElementNode) =>
  node.props.some(
    (prop) =>
      prop.type === NodeTypes.DIRECTIVE &&
      prop.name === 'on' &&
      prop.exp &&
      prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION &&
      prop.arg.content === 'click' &&
      !prop.modifiers.some(({ content }) => content === 'capture'),
  )

/** Whether something in it may take a tap of its own. What other files draw there isn't known here. */
const mayHoldTaps = (nodes: TemplateChildNode[]): boolean =>
  nodes.some(
    (node) =>
      node.type === NodeTypes.ELEMENT &&
      ((!isPlain(node) && node.tagType !== ElementTypes.TEMPLATE && node.tag !== 'van-icon') ||
        NATIVE.includes(node.tag) ||
        takesTap(node) ||
        mayHoldTaps(node.children)),
  )

/**
 * What takes a tap is reached by keys, too, and told as what it is: a plain element that hears one gets its place among
 * the stops of the tabulator, and src/platform/keys.ts presses it. A button is read out in one piece, and hides what is
 * in it; so whatever may hold more to press is a link.
 */
export const reachTaps: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT) return
  const { loc } = node
  const give = (name: string, content: string) =>
    node.props.push({
      type: NodeTypes.ATTRIBUTE,
      name,
      nameLoc: loc,
      value: { type: NodeTypes.TEXT, content, loc },
      loc,
    } satisfies AttributeNode)
  // Browsers leave its words out of the name of a link that is around it.
  if (node.tag === 'header' && !takesTap(node) && !has(node, 'role')) give('role', 'none')
  const isReached = isPlain(node)
    ? !NATIVE.includes(node.tag)
    : node.tagType === ElementTypes.COMPONENT && HANDS_ON.test(node.tag)
  // A text's own links hear the taps on it.
  if (!isReached || !takesTap(node) || has(node, 'tabindex') || has(node, 'html')) return
  give('tabindex', '0')
  const isButton = isPlain(node) ? !mayHoldTaps(node.children) : node.tag === 'van-field'
  if (!has(node, 'role')) give('role', isButton ? 'button' : 'link')
}
