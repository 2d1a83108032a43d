/* eslint-disable @typescript-eslint/no-require-imports -- the type check loads its plugins with `require` */
const volar = require('@volar/typescript/lib/node/decorateProgram')
const ts = require('typescript')

const { decorateProgram } = volar

/**
 * Makes the type check report promises whose errors nobody handles. It uses internal functions of the compiler, so
 * package.json pins the version of `typescript`. After changing this file, delete node_modules/.cache.
 */
module.exports = () => ({ version: 2.2 })

volar.decorateProgram = (language, program) => {
  const { getBindAndCheckDiagnostics } = program
  let isExtended = false
  // Don't create the type checker before it is needed.
  program.getBindAndCheckDiagnostics = (...given) => {
    if (!isExtended) extend(program.getTypeChecker())
    isExtended = true
    return getBindAndCheckDiagnostics(...given)
  }
  decorateProgram(language, program)
}

function extend(checker) {
  const { getDiagnostics } = checker
  checker.getDiagnostics = (file, ...more) => [...getDiagnostics(file, ...more), ...lostPromises(checker, file)]
}

function lostPromises(checker, file) {
  const found = []
  const report = (node, messageText) => {
    const start = ts.skipTrivia(file.text, node.pos)
    found.push({ file, start, length: node.end - start, category: 1, code: 1, messageText })
  }
  const partsOf = (type) => type.types ?? [type]
  const isPromise = (type) => partsOf(type).some(({ symbol }) => symbol?.escapedName === 'Promise')
  const answersOf = (type) =>
    partsOf(type)
      .flatMap((part) => checker.getSignaturesOfType(part, ts.SignatureKind.Call))
      .map((signature) => checker.getReturnTypeOfSignature(signature))

  /** Whether the expression is a promise without `await`, `void` or an error handler. */
  function floats(node) {
    if (ts.isParenthesizedExpression(node)) return floats(node.expression)
    if (ts.isConditionalExpression(node)) return floats(node.whenTrue) || floats(node.whenFalse)
    if (ts.isBinaryExpression(node)) return !ts.isAssignmentOperator(node.operatorToken.kind) && floats(node.right)
    if (!ts.isCallExpression(node) || !isPromise(checker.getTypeAtLocation(node))) return false
    const { expression, arguments: handlers } = node
    const name = expression.name?.escapedText
    if (name === 'finally') return floats(expression.expression)
    return !(name === 'catch' && handlers.length) && !(name === 'then' && handlers.length > 1)
  }
  const isNothing = (call) => Boolean(checker.getTypeAtLocation(call).flags & ts.TypeFlags.VoidLike)
  /** Whether an async function is passed where its promise would be ignored. */
  function isMisused(given, expected) {
    // Vue handles the promises of event handlers in templates.
    if (file.text.slice(given.pos, given.end).includes('__VLS_ctx')) return false
    const answers = expected ? answersOf(expected) : []
    const isUnheard = answers.length > 0 && answers.every(({ flags }) => flags & ts.TypeFlags.Void)
    return isUnheard && answersOf(checker.getTypeAtLocation(given)).some(isPromise)
  }
  function expectedOf(property) {
    const expected = checker.getContextualType(property.parent)
    const field = expected && checker.getPropertyOfType(expected, property.name.escapedText)
    return field && checker.getTypeOfSymbolAtLocation(field, property)
  }
  function look(node) {
    if (ts.isVoidExpression(node) && ts.isCallExpression(node.expression) && isNothing(node.expression))
      report(node, '`void` is only for promises, but this call returns none.')
    if (node.kind === ts.SyntaxKind.ExpressionStatement && floats(node.expression))
      report(node, 'Errors of this promise are lost: await it, catch them or mark it with `void`.')
    const misused = [
      ...(node.arguments ?? []).filter((argument) => isMisused(argument, checker.getContextualType(argument))),
      ...(ts.isObjectLiteralExpression(node) ? node.properties : []).filter(
        (property) => property.name?.escapedText && isMisused(property, expectedOf(property)),
      ),
    ]
    for (const given of misused)
      report(given, 'This function returns a promise, but the caller ignores it and its errors.')
    ts.forEachChild(node, look)
  }
  if (!file.isDeclarationFile) look(file)
  return found
}
