import { provideBrowsers } from './browsers.mjs'
import { finish, FORMAT, LINT, run, TESTS, TYPES, UNUSED } from './steps.mjs'

/** Types, lint, build, then tests and journeys. Steps that need nothing from each other run side by side. */
provideBrowsers()

// The journeys walk through what was built.
const build = await run('build', 'node scripts/build.mjs')
const others = await Promise.all([
  run('tests', TESTS),
  run('types', TYPES),
  run('lint', `${LINT} .`),
  run('format', `${FORMAT} .`),
  run('unused code', UNUSED),
])
finish([build, ...others])
