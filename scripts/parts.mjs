import ts from 'typescript'

/** They run nothing, and have a check of their own. */
const TYPES = [ts.SyntaxKind.InterfaceDeclaration, ts.SyntaxKind.TypeAliasDeclaration, ts.SyntaxKind.ModuleDeclaration]

/** What an import or a re-export brings, each thing under the name that it has here. */
function* broughtBy({ importClause, exportClause, moduleSpecifier }) {
  if (importClause?.isTypeOnly) return
  const from = moduleSpecifier.text
  const list = importClause?.namedBindings ?? exportClause
  if (importClause?.name) yield { names: [importClause.name.text], from, name: 'default' }
  if (list?.name) yield { names: [list.name.text], from }
  for (const { name, propertyName = name, isTypeOnly } of list?.elements ?? [])
    if (!isTypeOnly) yield { names: [name.text], from, name: propertyName.text }
}

const declared = ({ name }) => name?.elements?.flatMap(declared) ?? (name ? [name.text] : [])
const namesOf = (node) =>
  ts.isExportAssignment(node) ? ['default'] : (node.declarationList?.declarations.flatMap(declared) ?? declared(node))

/** Tables that lead to every page count entry by entry, each for whoever holds this text. */
const TABLES = /^src\/(pages|utils\/api-pmz|locales\/(?!index)(\w+))\.ts$/
function* entriesOf(file, { name: { text: key }, initializer }) {
  const [, table, subject] = TABLES.exec(file)
  const text = initializer.getText()
  if (table === 'pages' && !key.startsWith('/'))
    for (const page of initializer.text.split(' ')) yield { held: `/${key}/${page}` }
  else if (table === 'pages') yield { held: key, text }
  // What shared blocks say is known by its words.
  else if (subject) yield { held: /^\w+$/.test(key) ? `${subject}.${key}` : key, text }
  else yield { held: `pmzApi.${key}`, text }
}
function tableIn(node) {
  let value = node.declarationList?.declarations[0].initializer ?? node.expression
  while (value && (ts.isSatisfiesExpression(value) || ts.isAsExpression(value))) value = value.expression
  return value?.properties?.every(ts.isPropertyAssignment) ? value.properties : undefined
}

/**
 * What a file consists of: each statement with the names that it declares, each name that is imported, each entry of a
 * table. A view is one thing, besides its imports.
 */
export function partsOf(file, text) {
  const isView = file.endsWith('.vue')
  const script = isView ? (/<script[^>]*>(.*)<\/script>/s.exec(text)?.[1] ?? '') : text
  const parts = []
  const own = isView ? [text.replace(script, '').replace(/<style.*/s, '')] : []
  for (const node of ts.createSourceFile(file, script, ts.ScriptTarget.Latest, true).statements) {
    const table = TABLES.test(file) && tableIn(node)
    if (node.moduleSpecifier) parts.push(...broughtBy(node))
    else if (TYPES.includes(node.kind)) continue
    else if (table) parts.push(...table.flatMap((entry) => [...entriesOf(file, entry)]))
    else if (isView) own.push(node.getText())
    else parts.push({ names: namesOf(node), text: node.getText() })
  }
  if (isView) parts.push({ names: ['default'], text: own.join('\n') })
  return parts.map((part) => ({ file, names: [], text: '', ...part }))
}
