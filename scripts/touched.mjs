import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { whoAsks } from './asked.mjs'
import { partsOf } from './parts.mjs'

const FOLDERS = ['src', 'backend', 'records', 'test', 'build']
const isCode = (file) => FOLDERS.includes(file.split('/')[0]) && /\.(ts|vue)$/.test(file)
const isTest = (file) => file.endsWith('.test.ts')
const isSeed = (file) => file.startsWith('backend/seed/')
/** What all subjects of the backends stand on. */
const isGround = (file) => /^backend\/shared\/(store|request|time|place)\//.test(file)
/** Whatever else has no name is done for its whole file. */
const isAsked = ({ text }) => /^(\w+\.)?(on|open|upload|socket|seed)\(/.test(text)
const all = (text, pattern) => [...text.matchAll(pattern)].map(([, found]) => found)
/** A tag, however it is written. */
const plain = (tag) => tag.replaceAll('-', '').toLowerCase()

/** Who uses each part of the code: has its name or tag, leads to its page, asks for its path, or reads what it seeds. */
function findUsers(parts) {
  const files = new Map()
  for (const part of parts) files.set(part.file, [...(files.get(part.file) ?? []), part])
  const partsAt = (file, name) => {
    const path = name.startsWith('.') ? join(dirname(file), name) : name.replace(/^@\//, 'src/')
    return files.get([path, `${path}.ts`, `${path}/index.ts`].find((path) => files.has(path))) ?? []
  }
  const blocks = new Map(
    [...files.keys()]
      .filter((file) => /^src\/components\/.*\.vue$/.test(file))
      .map((file) => [plain(basename(file, '.vue')), file]),
  )

  const users = new Map(parts.map((part) => [part, new Set()]))
  /** The subjects that a seed names: what it says is read there. */
  const filled = new Set()
  for (const part of parts) {
    const { file, text, from, name } = part
    const uses = (others = []) => others.forEach((other) => users.get(other).add(part))
    if (from) {
      const brought = partsAt(file, from).filter(({ names, held }) => !held && (!name || names.includes(name)))
      if (!isSeed(file) || brought.every(({ file }) => isSeed(file))) uses(brought)
      else {
        filled.add(part)
        for (const other of brought) if (!isGround(other.file)) users.get(part).add(other)
      }
      continue
    }
    const words = new Set(text.match(/\w+/g))
    for (const other of files.get(file)) {
      const isNamed = other.names.some((name) => words.has(name))
      const isForAll = !other.names.length && !other.from && !other.held && !isAsked(other)
      if (!isNamed && !isForAll) continue
      if (filled.has(other)) users.get(part).add(other)
      else uses([other])
    }
    for (const name of all(text, /\bimport\('([^']+)'\)/g)) uses(partsAt(file, name))
    if (file.endsWith('.vue'))
      for (const tag of all(text, /<([a-zA-Z][\w-]*)/g)) uses(files.get(blocks.get(plain(tag))))
    // From a page that a test opens, it gets to others of the same mini-app.
    for (const path of all(text, /['"`](\/pages[\w/-]*)/g))
      if (isTest(file) || file.split('/')[1] === path.split('/')[1]) uses(files.get(`src${path}.vue`))
  }
  for (const [part, other] of whoAsks(parts)) users.get(other).add(part)
  return users
}

const keyOf = ({ names, text, held, from, name }) => JSON.stringify([names, text, held, from, name])
const without = (parts, others) => {
  const known = new Set(others.map(keyOf))
  return parts.filter((part) => !known.has(keyOf(part)))
}

/**
 * The test files that a change can have touched, through whatever lies between, and changed files that none leads to.
 * `before(file)` is what stood there.
 */
export function testsOf(files, before) {
  const parts = FOLDERS.flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .map((file) => `${folder}/${file}`)
      .filter(isCode)
      .flatMap((file) => partsOf(file, readFileSync(file, 'utf8'))),
  )
  const changed = files.filter(isCode)
  const changes = changed.flatMap((file) => {
    const [now, then] = [parts.filter((part) => part.file === file), partsOf(file, before(file))]
    const gone = without(then, now)
    parts.push(...gone)
    return [...gone, ...without(now, then)]
  })

  const users = findUsers(parts)
  function testsFrom(changes) {
    const held = changes.flatMap(({ held }) => held ?? [])
    const holders = parts.filter(({ text }) => held.some((words) => text.includes(words)))
    const touched = new Set([...changes, ...holders])
    for (const part of touched) users.get(part).forEach((user) => touched.add(user))
    return [...touched].map(({ file }) => file).filter(isTest)
  }
  const tests = new Set(testsFrom(changes))
  // It runs whatever the backends declare.
  if (changes.some(({ file }) => /^backend\/\w+\//.test(file) && !isTest(file))) tests.add('backend/strangers.test.ts')
  const isUntested = (file) => {
    const own = changes.filter((part) => part.file === file && !part.held)
    return own.length && !testsFrom(own).length
  }
  return { tests: [...tests], untested: changed.filter(isUntested) }
}
