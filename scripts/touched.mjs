/*
 * Maps a changed file to the test filters that cover it. The records pair each backend area with
 * its pages folder, and a file in a mini-app's folder selects that mini-app's tests. Outside
 * `src`, the backend areas that import the file are added. Source files of no mini-app fall back
 * to broader tests.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'

const miniApps = readFileSync('records/mini-apps.ts', 'utf8').matchAll(/^ {2}(\w+): .* pages: '([\w-]+)'/gm)
const folders = Array.from(miniApps, ([, area, pages]) => ({ area, pages }))
const testsIn = (folder) => readdirSync(folder).flatMap((name) => (/\.test\.ts$/.test(name) ? `${folder}/${name}` : []))

function importersOf(file) {
  // The closing quote stays in the search text: `backend/a/user.ts` becomes `../a/user'`, which an
  // import of `../a/user-list'` doesn't contain.
  const path = `../${file.replace(/^backend\/|\.ts$/g, '')}'`
  const isImporter = (folder) =>
    readdirSync(folder, { recursive: true })
      .filter((name) => name.endsWith('.ts'))
      .some((name) => readFileSync(`${folder}${name}`, 'utf8').includes(path))
  return folders
    .map(({ area }) => `backend/${area}/`)
    .filter((folder) => !file.startsWith(folder) && isImporter(folder))
}

/** Returns the tests for a changed file, as filters for Vitest. */
export function testsOf(file) {
  // A deleted test yields no filter, as there is nothing left to run.
  if (/\.(test|journey)\.ts$/.test(file)) return existsSync(file) ? [file] : []
  const [root, ...places] = file.split('/')
  const isInApp = root === 'src'
  if (!/^(src|backend|records|test|build)$/.test(root)) return []

  const own = folders.find(({ area, pages }) => places.includes(isInApp ? pages : area))
  if (own && isInApp) return [`src/${own.pages}/`]
  if (own) return [`src/${own.pages}/`, `backend/${own.area}/`, ...importersOf(file), 'backend/authorisation.test.ts']
  const beside = places.length > 1 ? [`${root}/${places[0]}/`] : []
  return [
    ...beside,
    'plain.test.ts',
    'other-backend.test.ts',
    ...testsIn('src'),
    ...(isInApp ? [] : testsIn('backend')),
  ]
}
