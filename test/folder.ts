import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const NAME = 'novaru-tests-'

/** Puts all temporary files into one folder and deletes it after the tests. */
export function setup() {
  // Vitest calls this function once for each project, but one folder is enough.
  if (tmpdir().includes(NAME)) return
  const folder = mkdtempSync(join(tmpdir(), NAME))
  process.env.TMPDIR = folder
  return () => rmSync(folder, { recursive: true, force: true })
}
