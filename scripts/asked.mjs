import { readFileSync } from 'node:fs'

const ANY = '*'
/** The parts of a backend's path, in whatever spelling: `PUT notices/${id}`, '/notices/:id', 'notices/' + id. */
const partsOf = (path) =>
  path
    .replace(/^[A-Z]+ |\?.*$/g, '')
    .replace(/\$\{[^}]*\}|:\w+/g, ANY)
    .replace(/^\/?(vaxi-api\/)?/, '')
    .replace(/\/$/, `/${ANY}`)
    .split('/')
const isPath = (parts) =>
  !/^(pages|static|image|application)/.test(parts[0]) && parts.every((part) => /^[\w*-]+$/.test(part))
const isSame = (path, other) =>
  path.length === other.length &&
  path.every((part, at) => part === other[at] || part === ANY || other[at] === ANY) &&
  path.some((part, at) => part === other[at] && part !== ANY)

/** Without a slash only where it is asked for or answered. */
const ASKED = /\burl: '([^']+)'|(?<!from |import |import\()['"`]((?:[A-Z]+ )?[^\s'"`]*\/[^\s'"`]*)['"`]/g
const ANSWERED = /\b(?:on|open|upload)\(\s*['`]([^'`]+)|(?<!from )['"`]((?:[A-Z]+ )?[^\s'"`]*\/[^\s'"`]*)['"`]/g
const pathsIn = (text, pattern) =>
  Array.from(text.matchAll(pattern), ([, short, long]) => partsOf(short ?? long)).filter(isPath)

/** The functions and addresses by which two mini-apps ask, each with its path: who has the name asks for that. */
const namedPaths = (text) =>
  text.split(/\n(?=export const | {2}\w+: )/).flatMap((part) => {
    const [path] = pathsIn(part, ASKED)
    return path ? [{ name: /(\w+)(?::| =)/.exec(part)[1], path }] : []
  })
const isApi = (file) => file.startsWith('src/utils/api-')

/** Pairs of files: one that asks for a path of a backend, and the one that answers it. */
export function* whoAsks(texts) {
  const areas = readFileSync('records/mini-apps.ts', 'utf8').matchAll(/(\w+): \{.*root: '\/vaxi-api\/(\w+)/g)
  const roots = Object.fromEntries(Array.from(areas, ([, area, root]) => [`backend/${area}/`, root]))
  const named = [...texts].flatMap(([file, text]) => (isApi(file) ? namedPaths(text) : []))
  const answered = []
  const asked = []
  for (const [file, text] of texts) {
    if (isApi(file)) continue
    if (file.startsWith('src/') || file.startsWith('test/') || file.endsWith('.test.ts')) {
      const words = new Set(text.match(/\w+/g))
      const paths = [...pathsIn(text, ASKED), ...named.flatMap(({ name, path }) => (words.has(name) ? [path] : []))]
      asked.push(...paths.map((path) => ({ file, path })))
    } else if (file.startsWith('backend/')) {
      const root = roots[/^backend\/\w+\//.exec(file)?.[0]]
      // Pages ask without the root of the backend, tests with it.
      for (const path of pathsIn(text, ANSWERED)) answered.push({ file, path }, { file, path: [root, ...path] })
    }
  }
  for (const { file, path } of asked)
    for (const other of answered) if (isSame(path, other.path)) yield [file, other.file]
}
