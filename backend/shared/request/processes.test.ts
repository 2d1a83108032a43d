/*
 * Runs a script that replies with its process id and may then loop forever, to show how
 * `processFor` replaces a blocked process.
 */
import { writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { processFor } from './processes'

test('a process that is busy for too long is ended, and the next job gets a new one', async () => {
  const file = join(tmpdir(), 'busy.mjs')
  writeFileSync(
    file,
    `process.on('message', ({ isEndless }) => {
      process.send(process.pid)
      while (isEndless);
    })`,
  )
  const run = processFor<{ isEndless: boolean }, number>(file, 2000)
  // The reply is sent before the loop begins, so this call still succeeds.
  const first = await run({ isEndless: true })
  // The process is still busy.
  expect(await run({ isEndless: false })).toBeUndefined()
  // Signal 0 only tests whether the process exists; `ESRCH` means it is gone.
  await vi.waitFor(() => expect(() => process.kill(first!, 0)).toThrow('ESRCH'), 5000)
  expect(await run({ isEndless: false })).not.toBe(first)
})
