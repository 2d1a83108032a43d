import { createSimpleExpression, ElementTypes, NodeTypes, type NodeTransform } from '@vue/compiler-core'

const GUARDED_WORDS =
  'click|tap|press|submit|save|delete|confirm|send|publish|post|upload|download|pay|buy|order|add|remove|update|edit'
const GUARDED = new RegExp(`(?:^|[^.\\w$])\\w*(?:${GUARDED_WORDS})\\w*\\s*(?:\\(|$)`, 'i')
const TAPS = ['click', 'tap', 'submit']

/**
 * Prevents a double tap from running a method twice if its name contains one of `GUARDED_WORDS`. `@click.each` turns
 * this off.
 */
export const guardTaps: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT || node.tagType === ElementTypes.TEMPLATE) return
  for (const binding of node.props) {
    if (binding.type !== NodeTypes.DIRECTIVE || binding.name !== 'on') continue
    if (binding.arg?.type !== NodeTypes.SIMPLE_EXPRESSION || !TAPS.includes(binding.arg.content)) continue
    const { length } = binding.modifiers
    binding.modifiers = binding.modifiers.filter(({ content }) => content !== 'each')
    if (binding.modifiers.length < length || binding.exp?.type !== NodeTypes.SIMPLE_EXPRESSION) continue
    const source = binding.exp.content.trim()
    if (!GUARDED.test(source) || source.includes('$tap()')) continue
    const isHandler = /^\w+$/.test(source) || source.includes('=>')
    const guarded = isHandler
      ? `(...values) => $tap() && (${source})(...values)`
      : source.includes(';')
        ? `if ($tap()) { ${source} }`
        : `$tap() && (${source})`
    binding.exp = createSimpleExpression(guarded, false, binding.exp.loc)
  }
}
