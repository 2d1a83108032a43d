import { ElementTypes, NodeTypes, type AttributeNode, type NodeTransform } from '@vue/compiler-core'

const NATIVE = ['a', 'button', 'input', 'label', 'select', 'textarea', 'h1']
/** Blocks that hand their tap on to their outermost element. */
const HANDS_ON = /^van-field$|-(card|article|cover|position)$/

/**
 * What takes a tap is reached by keys, too: a plain element that hears one gets its place among the stops of the
 * tabulator, and src/platform/keys.ts presses it.
 */
export const reachTaps: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT) return
  const isPlain = node.tagType === ElementTypes.ELEMENT && !NATIVE.includes(node.tag)
  if (!isPlain && !(node.tagType === ElementTypes.COMPONENT && HANDS_ON.test(node.tag))) return
  const isNamed = (name: string) =>
    node.props.some((prop) =>
      prop.type === NodeTypes.ATTRIBUTE
        ? prop.name === name
        : prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION && prop.arg.content === name,
    )
  const takesTap = node.props.some(
    (prop) =>
      prop.type === NodeTypes.DIRECTIVE &&
      prop.name === 'on' &&
      prop.exp &&
      prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION &&
      prop.arg.content === 'click' &&
      !prop.modifiers.some(({ content }) => content === 'capture'),
  )
  if (!takesTap || isNamed('tabindex')) return
  const { loc } = node
  const tabindex: AttributeNode = {
    type: NodeTypes.ATTRIBUTE,
    name: 'tabindex',
    nameLoc: loc,
    value: { type: NodeTypes.TEXT, content: '0', loc },
    loc,
  }
  node.props.push(tabindex)
}
