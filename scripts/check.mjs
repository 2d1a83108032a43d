/** Checks types and unused code, and lint, format and related tests of changed files. */

import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { finish, FORMAT, LINT, run, TESTS, TYPES, UNUSED } from './steps.mjs'
import { testsOf } from './touched.mjs'

/** Commit of the last successful check on main. */
const CHECKED = 'node_modules/.cache/checked'

const git = (...words) => spawnSync('git', words, { encoding: 'utf8' }).stdout
const lines = (text) => text.split('\n').filter(Boolean)
const isMain = git('branch', '--show-current').trim() === 'main'
const checked = existsSync(CHECKED) ? readFileSync(CHECKED, 'utf8') : ''
const starts = isMain ? ['origin/main', checked, 'HEAD~1'] : ['main']
const base = starts.map((start) => git('merge-base', 'HEAD', start).trim()).find(Boolean)
const changed = lines(git('diff', '--name-only', '--no-renames', base) + git('ls-files', '-o', '--exclude-standard'))
const there = changed.filter((file) => existsSync(file))
const code = there.filter((file) => /\.(ts|vue|m?js)$/.test(file))
const tests = [...new Set(changed.flatMap(testsOf))]
// This test reads the code of the app and its backends, so run it after any change of code.
if (code.length) tests.push('src/pages.test.ts')

const quoted = (files) => files.map((file) => `'${file}'`).join(' ')
const steps = [run('types', TYPES)]
if (code.length) steps.push(run('lint', `${LINT} ${quoted(code)}`), run('unused code', UNUSED))
if (there.length) steps.push(run('format', `${FORMAT} ${quoted(there)}`))
if (tests.length) steps.push(run('tests', `${TESTS} ${quoted(tests)}`))
const results = await Promise.all(steps)
if (isMain && results.every(({ failed }) => !failed)) writeFileSync(CHECKED, git('rev-parse', 'HEAD').trim())
finish(results)
