import { finish, FORMAT, LINT, run, TESTS, TYPES, UNUSED } from './steps.mjs'

/** Everything. What looks at the sources goes one by one beside the tests, so that a small machine has room for it. */
async function readSources() {
  return [
    await run('types', TYPES),
    await run('lint', `${LINT} .`),
    await run('format', `${FORMAT} .`),
    await run('unused code', UNUSED),
  ]
}
const [tests, sources] = await Promise.all([run('tests', TESTS), readSources()])
finish([tests, ...sources])
