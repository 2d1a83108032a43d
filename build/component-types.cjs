/* eslint-disable @typescript-eslint/no-require-imports -- the type check loads its plugins with `require` */
const { ElementTypes, NodeTypes } = require('@vue/compiler-core')
const ts = require('typescript')

const EXPORTED = '{} as typeof __VLS_export'
const FORM = /(\/\/ @vue-expect-error.*\s+)?mixins: \[recordFormMixin/
const COMPONENT = 'defineComponent({'
const plain = (tag) => tag.replaceAll('-', '').toLowerCase()
const pascal = (tag) => tag.replace(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())

function refsIn(ast, script) {
  const imported = new Map(
    Array.from(script.matchAll(/import (\w+).* from '.*\.vue'/g), ([, name]) => [plain(name), name]),
  )
  const typeOf = ({ tag, tagType }) => {
    if (tagType === ElementTypes.ELEMENT) return `HTMLElementTagNameMap['${tag}']`
    if (imported.has(plain(tag))) return `InstanceType<typeof ${imported.get(plain(tag))}>`
    if (tag.startsWith('van-')) return `import('vant').${pascal(tag.slice(4))}Instance`
    return `import('@/components/typing').Blocks['${pascal(tag)}']`
  }
  const found = {}
  const look = (node, isRow, isCertain) => {
    const [repeats, stands] = [isRow || node.type === NodeTypes.FOR, isCertain && node.type !== NodeTypes.IF]
    const ref = node.props?.find(({ type, name }) => type === NodeTypes.ATTRIBUTE && name === 'ref')?.value?.content
    const type = ref && typeOf(node) + (repeats ? '[]' : stands ? '' : ' | undefined')
    if (ref) found[ref] = found[ref] ? `${found[ref]} | ${type}` : type
    for (const child of node.branches ?? node.children ?? []) look(child, repeats, stands)
  }
  if (ast) look(ast, false, true)
  return Object.entries(found).map(([name, type]) => `'${name}': ${type}`)
}

const QUERY = /(?:\bpage|'page'\)!|currentPage\(\))\.query$/
/** Type of pages without query parameters. `{}` would accept any object. */
const NOTHING = '{ _?: never }'
const isWrapping = (node) =>
  ts.isParenthesizedExpression(node) ||
  ts.isNonNullExpression(node) ||
  ts.isAsExpression(node) ||
  (ts.isCallExpression(node) && /^(String|Number)$/.test(node.expression.escapedText))
/** Whether the code checks a query parameter or has a default for it, so that the page also works without it. */
const isAsked = (node, [parent, ...above]) =>
  ts.isBinaryExpression(parent) ||
  ts.isPrefixUnaryExpression(parent) ||
  (ts.isConditionalExpression(parent) && parent.condition === node) ||
  ts.isIfStatement(parent) ||
  (isWrapping(parent) && isAsked(parent, above))
/**
 * Returns the type of a page's query parameters: its own `Query` type, or one derived from the code that reads them.
 * Parameters that the code checks, or for which it has a default, are optional.
 */
function queryOf({ ast, content }, view) {
  if (/^(export )?(interface|type) Query\b/m.test(content)) return 'Query'
  const types = []
  const needed = {}
  const textOf = ({ pos, end }) => content.slice(pos, end).trim()
  const take = (pattern, type) => {
    if (type) types.push(textOf(type))
    else if (!ts.isObjectBindingPattern(pattern)) types.push('any')
    else for (const { propertyName, name, initializer } of pattern.elements) read(propertyName ?? name, !initializer)
  }
  const read = (name, isNeeded) => (needed[textOf(name)] = isNeeded && (needed[textOf(name)] ?? true))
  const look = (node, above) => {
    const reader = above.find((one) => !ts.isParenthesizedExpression(one) && !ts.isNonNullExpression(one))
    if (ts.isMethodDeclaration(node) && textOf(node.name) === 'onLoad' && node.parameters.length)
      take(node.parameters[0].name, node.parameters[0].type)
    if (ts.isPropertyAccessExpression(node) && QUERY.test(textOf(node))) {
      if (ts.isPropertyAccessExpression(reader))
        read(reader.name, !isAsked(reader, above.slice(above.indexOf(reader) + 1)))
      else if (ts.isAsExpression(reader)) types.push(textOf(reader.type))
      else if (ts.isVariableDeclaration(reader)) take(reader.name, reader.type)
      else types.push('any')
    }
    ts.forEachChild(node, (child) => look(child, [node, ...above]))
  }
  look(ast, [])
  for (const [, name] of view.matchAll(/\bpage\.query\.(\w+)/g)) needed[name] ??= false
  const fields = Object.entries(needed).map(([name, isNeeded]) => `${name}${isNeeded ? '' : '?'}: any`)
  if (fields.length) types.push(`{ ${fields.join('; ')} }`)
  return types.join(' & ') || NOTHING
}

/** Adds types that Vue's type check can't infer, such as slots, `$refs` and the query parameters of pages. */
module.exports = () => ({
  version: 2.2,
  order: 1,
  resolveEmbeddedCode(path, { script, template }, { id, content }) {
    if (!id.startsWith('script_')) return
    const refs = refsIn(template?.ast, script?.content ?? '')
    const made = content.findIndex(([text]) => text?.startsWith(COMPONENT))
    if (refs.length && made >= 0) {
      const [text, source, offset, features] = content[made]
      content.splice(
        made,
        1,
        [COMPONENT, source, offset, features],
        ` extends: {} as import('@/components/typing').Holding<__VLS_Refs>,`,
        [text.slice(COMPONENT.length), source, offset + COMPONENT.length, features],
      )
      content.push(`\ninterface __VLS_Refs { ${refs.join('; ')} }\n`)
    }
    const exported = content.indexOf(EXPORTED)
    if (exported >= 0) {
      const slots = content.some((code) => code.includes('type __VLS_Slots')) ? '__VLS_Slots' : '{}'
      content[exported] = `{} as import('@/components/typing').WithSlots<typeof __VLS_export, ${slots}>`
    }

    // Check the names of options: Vue accepts any, so a misspelt hook would never run.
    const options = script?.ast.statements.find(({ expression }) => expression?.arguments)?.expression.arguments[0]
    content.push(`\nconst __VLS_options = {} as import('@/components/typing').Options`)
    for (const { name, pos } of options?.properties ?? []) {
      const { escapedText: option, end } = name ?? {}
      if (!option || option === 'mixins') continue
      const comment = script.content.slice(pos, end).indexOf('// @vue-expect-error')
      if (comment >= 0) content.push('\n', ['// @ts-expect-error', 'script', pos + comment, { verification: true }])
      content.push('\nvoid __VLS_options.', [option, 'script', end - option.length, { verification: true }])
    }
    content.push('\n')

    const form = FORM.exec(script?.content)
    if (form) {
      // Errors about missing fields of a form are shown at `recordFormMixin`.
      const at = (text, code) => [code, 'script', form.index + form[0].indexOf(text), { verification: true }]
      if (form[1]) content.push('\n', at('//', '// @ts-expect-error'))
      content.push('\nexport const ', at('recordFormMixin', '__VLS_form'))
      content.push(
        `: import('@/components/form/form-page').FormPage<__VLS_page['form'], keyof __VLS_page['formRules']>`,
      )
      content.push(` = {} as __VLS_page\ntype __VLS_page = InstanceType<typeof __VLS_export>\n`)
    }

    const [, page] = /\/src(\/pages[\w-]*\/(?!.*components\/).*)\.vue$/.exec(path) ?? []
    if (page) {
      const query = script ? queryOf(script, template?.content ?? '') : NOTHING
      // Inside the module declaration below, `Query` would mean another type.
      content.push(`\ntype __VLS_Query = ${query}\n`)
      content.push(`declare module '@/platform/page-urls' { interface Pages { '${page}': __VLS_Query } }\n`)
    }
    const [, file] = /\/src\/components\/.*?([^/]+)\.vue$/.exec(path) ?? []
    if (!file) return
    const tag = pascal(file)
    const block = `typeof import('./${file}.vue')['default']`
    const type = script?.content.includes('export type Tag ') ? 'Tag' : block
    content.push(
      `\ndeclare module 'vue' { interface GlobalComponents { ${tag}: ${type} } }`,
      `\ndeclare module '@/components/typing' { interface Blocks { ${tag}: InstanceType<${block}> } }\n`,
    )
  },
})
