import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const NAME = 'novaru-tests-'

/** Puts all temporary files into one folder and deletes it after the tests. */
export function setup() {
  // Called once for each project.
  if (tmpdir().includes(NAME)) return
  const folder = mkdtempSync(join(tmpdir(), NAME))
  process.env.TMPDIR = folder
  return () => rmSync(folder, { recursive: true, force: true })
}
