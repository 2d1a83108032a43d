import { finish, FORMAT, LINT, run, TESTS, TYPES, UNUSED } from './steps.mjs'

/** Everything. Types alone take 2 GB, and so go first; what else looks at the sources goes one by one beside the tests. */
const types = await run('types', TYPES)
async function readSources() {
  return [await run('lint', `${LINT} .`), await run('format', `${FORMAT} .`), await run('unused code', UNUSED)]
}
const [tests, sources] = await Promise.all([run('tests', TESTS), readSources()])
finish([types, tests, ...sources])
