import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const NAME = 'novaru-tests-'

/** Whatever the tests and their browsers write lies in one folder, and goes with it. */
export function setup() {
  // Each project of the run asks for it.
  if (tmpdir().includes(NAME)) return
  const folder = mkdtempSync(join(tmpdir(), NAME))
  process.env.TMPDIR = folder
  return () => rmSync(folder, { recursive: true, force: true })
}
