import { execFileSync } from 'node:child_process'
import { provideBrowsers } from '../scripts/browsers.mjs'

/** Installs browsers and builds the app for the end-to-end tests. */
export function setup() {
  provideBrowsers()
  execFileSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
}
