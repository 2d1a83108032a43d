import { spawn } from 'node:child_process'
import { provideChromium } from './chromium.mjs'

/** Types, lint, build, then tests and journeys. Steps that need nothing from each other run side by side. */
provideChromium()

const run = (name, command) =>
  new Promise((resolve) => {
    const started = Date.now()
    const step = spawn(command, { shell: true, env: { ...process.env, NO_COLOR: '1' } })
    let output = ''
    for (const stream of [step.stdout, step.stderr]) stream.on('data', (text) => (output += text))
    step.on('close', (code) => {
      console.log(`${code ? 'FAILED' : 'ok'}  ${name}  ${((Date.now() - started) / 1000).toFixed(1)} s`)
      if (code) console.log(output)
      resolve({ passed: !code, output })
    })
  })

// The journeys walk through what was built.
const build = await run('build', 'npx vite build --logLevel warn')
const [tests, ...checks] = await Promise.all([
  run('tests', 'npx vitest run --reporter=dot'),
  run('types', 'npx vue-tsc --noEmit'),
  run('lint', 'npx eslint . --cache --cache-location node_modules/.cache/eslint/ --max-warnings 0'),
  run('format', 'npx prettier --check . --cache --log-level warn'),
])
const count = (word) => Number(new RegExp(`Tests .*?(\\d+) ${word}`).exec(tests.output)?.[1] ?? 0)
const failedTests = tests.passed ? 0 : count('failed') || 1
const failed = failedTests + [build, ...checks].filter(({ passed }) => !passed).length
console.log(`${count('passed')} passed, ${failed} failed`)
process.exit(failed ? 1 : 0)
