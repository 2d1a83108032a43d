/** Runs all checks. The type check needs 2 GB, so it runs alone. */

import { finish, FORMAT, LINT, run, TESTS, TYPES, UNUSED } from './steps.mjs'

const types = await run('types', TYPES)
async function readSources() {
  return [await run('lint', `${LINT} .`), await run('format', `${FORMAT} .`), await run('unused code', UNUSED)]
}
const [tests, sources] = await Promise.all([run('tests', TESTS), readSources()])
finish([types, tests, ...sources])
