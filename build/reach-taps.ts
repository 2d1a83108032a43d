import {
  ElementTypes,
  NodeTypes,
  type AttributeNode,
  type ElementNode,
  type NodeTransform,
  type TemplateChildNode,
} from '@vue/compiler-core'

const NATIVE_CONTROLS = ['a', 'button', 'input', 'label', 'select', 'textarea', 'h1']
/** Components that pass a click handler on to their root element. */
const PASSES_CLICK = /^van-field$|^writer-head$|-(card|article|cover|position)$/

const isHtmlElement = (node: ElementNode) => node.tagType === ElementTypes.ELEMENT
const hasAttribute = (node: ElementNode, name: string) =>
  node.props.some((prop) =>
    prop.type === NodeTypes.ATTRIBUTE
      ? prop.name === name
      : prop.name === name || (prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION && prop.arg.content === name),
  )
const hasClickHandler = (node: ElementNode) =>
  node.props.some(
    (prop) =>
      prop.type === NodeTypes.DIRECTIVE &&
      prop.name === 'on' &&
      prop.exp &&
      prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION &&
      prop.arg.content === 'click' &&
      !prop.modifiers.some(({ content }) => content === 'capture'),
  )

/** The content of components is unknown here, so any but an icon may contain clickable elements. */
const mayContainClickable = (nodes: TemplateChildNode[]): boolean =>
  nodes.some(
    (node) =>
      node.type === NodeTypes.ELEMENT &&
      ((!isHtmlElement(node) && node.tagType !== ElementTypes.TEMPLATE && node.tag !== 'van-icon') ||
        NATIVE_CONTROLS.includes(node.tag) ||
        hasClickHandler(node) ||
        mayContainClickable(node.children)),
  )

/**
 * Makes elements with a click handler accessible by keyboard (with src/platform/keys.ts) and screen reader. Those that
 * may contain other buttons become links, as screen readers hide the content of buttons.
 */
export const makeAccessible: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT) return
  const { loc } = node
  const addAttribute = (name: string, content: string) =>
    node.props.push({
      type: NodeTypes.ATTRIBUTE,
      name,
      nameLoc: loc,
      value: { type: NodeTypes.TEXT, content, loc },
      loc,
    } satisfies AttributeNode)
  // Without this role, screen readers leave out the text of a `header` inside a link.
  if (node.tag === 'header' && !hasClickHandler(node) && !hasAttribute(node, 'role')) addAttribute('role', 'none')
  const isSupported = isHtmlElement(node)
    ? !NATIVE_CONTROLS.includes(node.tag)
    : node.tagType === ElementTypes.COMPONENT && PASSES_CLICK.test(node.tag)
  // Skip elements with an `html` prop: links inside their text handle their own clicks.
  if (!isSupported || !hasClickHandler(node) || hasAttribute(node, 'tabindex') || hasAttribute(node, 'html')) return
  addAttribute('tabindex', '0')
  const isButton = isHtmlElement(node) ? !mayContainClickable(node.children) : node.tag === 'van-field'
  if (!hasAttribute(node, 'role')) addAttribute('role', isButton ? 'button' : 'link')
}
