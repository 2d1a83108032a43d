/*
 * Provides browsers, then runs the build script, whose failure makes `setup` throw.
 */
import { execFileSync } from 'node:child_process'
import { provideBrowsers } from '../scripts/browsers.mjs'

export function setup() {
  provideBrowsers()
  execFileSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
}
