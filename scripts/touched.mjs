import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { whoAsks } from './asked.mjs'

const FOLDERS = ['src', 'backend', 'records', 'test', 'build']
const all = (text, pattern) => [...text.matchAll(pattern)].map(([, found]) => found)
const isTest = (file) => file.endsWith('.test.ts')
/** A tag, however it is written. */
const plain = (tag) => tag.replaceAll('-', '').toLowerCase()

/** Who uses each file: imports it, has its tag, opens its page, asks for its paths, or reads what it seeds. */
function findUsers() {
  const texts = new Map(
    FOLDERS.flatMap((folder) =>
      readdirSync(folder, { recursive: true, encoding: 'utf8' })
        .filter((file) => /\.(ts|vue)$/.test(file))
        .map((file) => [`${folder}/${file}`, readFileSync(`${folder}/${file}`, 'utf8')]),
    ),
  )
  const blocks = new Map(
    [...texts.keys()]
      .filter((file) => /^src\/components\/.*\.vue$/.test(file))
      .map((file) => [plain(basename(file, '.vue')), file]),
  )
  const found = (file, name) => {
    const path = name.startsWith('.') ? join(dirname(file), name) : name.replace(/^@\//, 'src/')
    return [path, `${path}.ts`, `${path}/index.ts`].find((path) => texts.has(path))
  }

  const users = new Map([...texts.keys()].map((file) => [file, new Set()]))
  const uses = (file, other) => users.get(other)?.add(file)
  const isSeed = (file) => file.startsWith('backend/seed/')
  for (const [file, text] of texts) {
    for (const name of all(text, /(?:from|import|import\()\s*'([^']+)'/g)) {
      const other = found(file, name)
      if (!other) continue
      if (!isSeed(file) || isSeed(other)) uses(file, other)
      // It fills the subjects that it imports, but for what all of them stand on.
      else if (!/^backend\/shared\/(store|request|time|place)\//.test(other)) uses(other, file)
    }
    if (file.endsWith('.vue')) for (const tag of all(text, /<([a-zA-Z][\w-]*)/g)) uses(file, blocks.get(plain(tag)))
    if (isTest(file)) for (const path of all(text, /['"`](\/pages[\w/-]*)/g)) uses(file, `src${path}.vue`)
    // It runs whatever the backends declare.
    if (/^backend\/\w+\//.test(file) && !isTest(file)) uses('backend/strangers.test.ts', file)
  }
  for (const [file, other] of whoAsks(texts)) uses(file, other)
  return users
}

/** The test files that a change can have touched, through whatever lies between, and changed files that none leads to. */
export function testsOf(changed) {
  const users = findUsers()
  const testsFrom = (files) => {
    const touched = new Set(files)
    for (const file of touched) users.get(file)?.forEach((user) => touched.add(user))
    return [...touched].filter((file) => isTest(file) && users.has(file))
  }
  // A contract holds types only, which have their own check.
  const untested = changed.filter((file) => !file.startsWith('contract/') && !testsFrom([file]).length)
  return { tests: testsFrom(changed), untested }
}
