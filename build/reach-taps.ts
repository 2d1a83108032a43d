import {
  ElementTypes,
  NodeTypes,
  type AttributeNode,
  type ElementNode,
  type NodeTransform,
  type TemplateChildNode,
} from '@vue/compiler-core'

const NATIVE = ['a', 'button', 'input', 'label', 'select', 'textarea', 'h1']
/** Components that pass a click handler on to their root element. */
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

/** Whether the nodes may contain other clickable elements. The content of components is unknown here. */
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
 * Makes elements with a click handler accessible by keyboard and screen reader: they get a `tabindex` and a role, and
 * src/platform/keys.ts handles the keys. Screen readers read a button as a whole and hide its content, so elements that
 * may contain other buttons become links.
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
  // Without this role, browsers leave out the text of a `header` when they name a link around it.
  if (node.tag === 'header' && !takesTap(node) && !has(node, 'role')) give('role', 'none')
  const isReached = isPlain(node)
    ? !NATIVE.includes(node.tag)
    : node.tagType === ElementTypes.COMPONENT && HANDS_ON.test(node.tag)
  // Skip elements with an `html` prop: links inside their text handle their own clicks.
  if (!isReached || !takesTap(node) || has(node, 'tabindex') || has(node, 'html')) return
  give('tabindex', '0')
  const isButton = isPlain(node) ? !mayHoldTaps(node.children) : node.tag === 'van-field'
  if (!has(node, 'role')) give('role', isButton ? 'button' : 'link')
}
