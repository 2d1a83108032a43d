import { readFileSync } from 'node:fs'

const ANY = '*'
/** The pieces of a backend's path, in whatever spelling: `PUT notices/${id}`, '/notices/:id', 'notices/' + id. */
const piecesOf = (path) =>
  path
    .replace(/^[A-Z]+ |\?.*$/g, '')
    .replace(/\$\{[^}]*\}|:\w+/g, ANY)
    .replace(/^\/?(vaxi-api\/)?/, '')
    .replace(/\/$/, `/${ANY}`)
    .split('/')
const isPath = (pieces) =>
  !/^(pages|static|image|application)/.test(pieces[0]) && pieces.every((piece) => /^[\w*-]+$/.test(piece))
const isSame = (path, other) =>
  path.length === other.length &&
  path.every((piece, at) => piece === other[at] || piece === ANY || other[at] === ANY) &&
  path.some((piece, at) => piece === other[at] && piece !== ANY)

/** Without a slash only where it is asked for or answered. */
const ASKED = /\burl: '([^']+)'|(?<!import\()['"`]((?:[A-Z]+ )?[^\s'"`]*\/[^\s'"`]*)['"`]/g
const ANSWERED = /\b(?:on|open|upload)\(\s*['`]([^'`]+)|['"`]((?:[A-Z]+ )?[^\s'"`]*\/[^\s'"`]*)['"`]/g
const pathsIn = (text, pattern) =>
  Array.from(text.matchAll(pattern), ([, short, long]) => piecesOf(short ?? long)).filter(isPath)

/** Pairs of parts: one that asks for a path of a backend, and the one that answers it. */
export function* whoAsks(parts) {
  const areas = readFileSync('records/mini-apps.ts', 'utf8').matchAll(/(\w+): \{.*root: '\/vaxi-api\/(\w+)/g)
  const roots = Object.fromEntries(Array.from(areas, ([, area, root]) => [`backend/${area}/`, root]))
  const addresses = new Map(parts.filter(({ held }) => held).map(({ held, text }) => [held, text]))
  const answered = []
  const asked = []
  for (const part of parts) {
    const { file, text } = part
    if (file.startsWith('src/') || file.startsWith('test/') || file.endsWith('.test.ts')) {
      const written = text.replace(/pmzApi\.\w+/g, (name) => addresses.get(name) ?? name)
      asked.push(...pathsIn(written, ASKED).map((path) => ({ part, path })))
    } else if (file.startsWith('backend/')) {
      const root = roots[/^backend\/\w+\//.exec(file)?.[0]]
      // Pages ask without the root of the backend, tests with it.
      for (const path of pathsIn(text, ANSWERED)) answered.push({ part, path }, { part, path: [root, ...path] })
    }
  }
  for (const { part, path } of asked)
    for (const other of answered) if (isSame(path, other.path)) yield [part, other.part]
}
