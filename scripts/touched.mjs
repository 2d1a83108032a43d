import { existsSync, readdirSync, readFileSync } from 'node:fs'

const miniApps = readFileSync('records/mini-apps.ts', 'utf8').matchAll(/^ {2}(\w+): .* pages: '([\w-]+)'/gm)
const folders = Array.from(miniApps, ([, area, pages]) => ({ area, pages }))
const testsIn = (folder) => readdirSync(folder).flatMap((name) => (/\.test\.ts$/.test(name) ? `${folder}/${name}` : []))

/**
 * Returns the tests for a changed file, as files and folders. Mini-apps share little code with each other, so only run
 * the tests of the changed one.
 */
export function testsOf(file) {
  if (/\.(test|journey)\.ts$/.test(file)) return existsSync(file) ? [file] : []
  const [root, ...places] = file.split('/')
  const isInApp = root === 'src'
  if (!/^(src|backend|records|test|build)$/.test(root)) return []

  const own = folders.find(({ area, pages }) => places.includes(isInApp ? pages : area))
  if (own) return [`src/${own.pages}/`, ...(isInApp ? [] : [`backend/${own.area}/`, 'backend/strangers.test.ts'])]
  // Shared code: running all tests would take too long, so run those in the same folder and those that cover all
  // mini-apps.
  const beside = places.length > 1 ? [`${root}/${places[0]}/`] : []
  return [...beside, 'plain.test.ts', ...testsIn('src'), ...(isInApp ? [] : testsIn('backend'))]
}
