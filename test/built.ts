import { execFileSync } from 'node:child_process'
import { provideBrowsers } from '../scripts/browsers.mjs'

/** The journeys walk through what was built, in browsers that are there. */
export function setup() {
  provideBrowsers()
  execFileSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
}
