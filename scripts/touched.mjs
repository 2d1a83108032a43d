import { existsSync, readdirSync, readFileSync } from 'node:fs'

const miniApps = readFileSync('records/mini-apps.ts', 'utf8').matchAll(/^ {2}(\w+): .* pages: '([\w-]+)'/gm)
const folders = Array.from(miniApps, ([, area, pages]) => ({ area, pages }))
const testsIn = (folder) => readdirSync(folder).flatMap((name) => (/\.test\.ts$/.test(name) ? `${folder}/${name}` : []))

/** The tests that a change needs, as files and folders. Mini-apps never import each other, so each has its own. */
export function testsOf(file) {
  if (/\.(test|journey)\.ts$/.test(file)) return existsSync(file) ? [file] : []
  const [root, ...places] = file.split('/')
  const isInApp = root === 'src'
  if (!/^(src|backend|records|test|build)$/.test(root)) return []

  const own = folders.find(({ area, pages }) => places.includes(isInApp ? pages : area))
  if (own) return [`src/${own.pages}/`, ...(isInApp ? [] : [`backend/${own.area}/`, 'backend/strangers.test.ts'])]
  // All tests would take too long while one works: those beside it, and those that go through every mini-app.
  const beside = places.length > 1 ? [`${root}/${places[0]}/`] : []
  return [...beside, 'plain.test.ts', ...testsIn('src'), ...(isInApp ? [] : testsIn('backend'))]
}
