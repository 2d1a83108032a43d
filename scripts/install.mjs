/** Installs missing packages. Runs first, so it can only use Node's own modules. */

import { execSync } from 'node:child_process'
import { existsSync, readFileSync, statSync } from 'node:fs'

const [major, minor] = process.versions.node.split('.').map(Number)
// Accepts 20.19 and 22.0, but not 20.18.
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Novaru needs Node 20.19 or newer; this is ${process.versions.node}.`)
  process.exit(1)
}
const installed = 'node_modules/.package-lock.json'
const current = existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs
const complete = existsSync(installed) && sameVersions()
// Either sign is enough to skip the installation: npm's record is at least as new as the lock
// file, or the versions match although the lock file is newer, as after switching branches.
if (!current && !complete) execSync('npm ci --no-audit --no-fund --loglevel error', { stdio: 'inherit' })

function sameVersions() {
  const packagesOf = (file) => JSON.parse(readFileSync(file, 'utf8')).packages
  const there = packagesOf(installed)
  // Skips the project itself, whose name is empty, and optional packages, which may be missing on
  // this platform.
  return Object.entries(packagesOf('package-lock.json')).every(
    ([name, { version, optional }]) => !name || optional || there[name]?.version === version,
  )
}
