/*
 * Runs shell commands as named steps and turns their results into one summary and exit code. `run`
 * starts its command at once, so several steps can run in parallel, and it resolves even on
 * failure. `finish` adds up the results and ends the process, so it has to come last.
 */
import { spawn } from 'node:child_process'

export const run = (name, command) =>
  new Promise((resolve) => {
    const started = Date.now()
    // Colour codes in the output could get between the words and numbers that are searched for
    // below.
    const step = spawn(command, { shell: true, env: { ...process.env, NO_COLOR: '1' } })
    let output = ''
    for (const stream of [step.stdout, step.stderr]) stream.on('data', (text) => (output += text))
    step.on('close', (code) => {
      console.log(`${code ? 'FAILED' : 'ok'}  ${name}  ${((Date.now() - started) / 1000).toFixed(1)} s`)
      if (code) console.log(output)
      const count = (word) => Number(new RegExp(`Tests .*?(\\d+) ${word}`).exec(output)?.[1] ?? 0)
      // "Tests  2 failed | 40 passed" gives 40 and 2. A failed step without such a line, such as
      // lint, counts as one failure.
      resolve({ passed: count('passed'), failed: code ? count('failed') || 1 : 0 })
    })
  })

export const TYPES = 'npx vue-tsc --noEmit --incremental --tsBuildInfoFile node_modules/.cache/types.tsbuildinfo'
export const LINT = 'npx eslint --cache --cache-location node_modules/.cache/eslint/ --max-warnings 0 --no-warn-ignored'
export const FORMAT = 'npx prettier --check --cache --log-level warn --ignore-unknown'
// Includes a check for circular imports.
export const UNUSED = 'npx knip --no-progress --files --dependencies --exports --cycles'
export const TESTS = 'npx vitest run --reporter=dot'

export function finish(steps) {
  const sum = (field) => steps.reduce((total, step) => total + step[field], 0)
  console.log(`${sum('passed')} passed, ${sum('failed')} failed`)
  process.exit(sum('failed') ? 1 : 0)
}
