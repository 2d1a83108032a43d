import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'

const FOLDERS = ['src', 'backend', 'records', 'test', 'build']
/** A tag, however it is written. */
const plain = (tag) => tag.replaceAll('-', '').toLowerCase()
const all = (text, pattern) => [...text.matchAll(pattern)].map(([, found]) => found)

/**
 * The test files that a change can have touched: those that import it, through whatever lies between. A page is touched
 * through the tests that name its path, and a path of a backend through who asks for it.
 */
export function testsOf(changed) {
  const texts = new Map(
    FOLDERS.flatMap((folder) =>
      readdirSync(folder, { recursive: true, encoding: 'utf8' })
        .filter((file) => /\.(ts|vue)$/.test(file))
        .map((file) => [`${folder}/${file}`, readFileSync(`${folder}/${file}`, 'utf8')]),
    ),
  )
  const isTest = (file) => file.endsWith('.test.ts')
  const blocks = new Map(
    [...texts.keys()]
      .filter((file) => /^src\/components\/.*\.vue$/.test(file))
      .map((file) => [plain(basename(file, '.vue')), file]),
  )
  const found = (file, name) => {
    const path = name.startsWith('.')
      ? join(dirname(file), name)
      : name.replace(/^@\//, 'src/').replace(/^records\//, 'records/')
    return [path, `${path}.ts`, `${path}/index.ts`].find((path) => texts.has(path))
  }

  const users = new Map()
  const uses = (file, other) => other && users.set(other, (users.get(other) ?? new Set()).add(file))
  const asking = new Map()
  for (const [file, text] of texts) {
    for (const name of all(text, /(?:from|import|import\()\s*'([^']+)'/g)) uses(file, found(file, name))
    if (file.endsWith('.vue')) for (const tag of all(text, /<([a-zA-Z][\w-]*)/g)) uses(file, blocks.get(plain(tag)))
    if (isTest(file)) for (const path of all(text, /'(\/pages[\w/-]*)/g)) uses(file, found(file, `@${path}.vue`))
    if (!file.startsWith('backend/'))
      for (const path of all(text, /'([\w-]+(?:\/[\w-]+)+)'/g)) asking.set(path, [...(asking.get(path) ?? []), file])
  }
  for (const [file, text] of texts) {
    if (!file.startsWith('backend/') || isTest(file)) continue
    for (const path of all(text, /\b(?:on|open|upload)\(\s*'([^']+)'/g))
      asking.get(path)?.forEach((user) => uses(user, file))
  }

  const touched = new Set(changed)
  for (const file of touched) users.get(file)?.forEach((user) => touched.add(user))
  return [...touched].filter((file) => isTest(file) && texts.has(file)).sort()
}
