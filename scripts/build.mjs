/** Builds the app, unless the last successful build has the same sources. */

import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'

/**
 * Changes outside this list don't cause a new build. Entries that don't exist are skipped.
 */
const SOURCES = [
  'src',
  'records',
  'public',
  'hybrid',
  'build',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
  '.env',
]
const MARK = 'dist/built-from'

const filesIn = (path) =>
  statSync(path).isDirectory() ? readdirSync(path).flatMap((name) => filesIn(`${path}/${name}`)) : [path]
/**
 * Hashes each path along with its content, so that renaming a file also leads to a build.
 */
const content = createHash('sha256')
for (const file of SOURCES.filter((path) => existsSync(path)).flatMap(filesIn))
  content.update(`\n${file}\n`).update(readFileSync(file))
const sources = content.digest('hex')

if (!existsSync(MARK) || readFileSync(MARK, 'utf8') !== sources) {
  // Removed before building, so that a failed or interrupted build leaves no mark and the next run
  // builds again. The new mark is written only after success.
  rmSync(MARK, { force: true })
  // Tests set another NODE_ENV, which would change the build.
  const env = { ...process.env, NODE_ENV: 'production' }
  const { status } = spawnSync('npx vite build --logLevel warn', { shell: true, stdio: 'inherit', env })
  if (status !== 0) {
    console.error('The build failed.')
    process.exit(1)
  }
  writeFileSync(MARK, sources)
}
