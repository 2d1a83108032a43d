import { execSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The Chromium of this machine: named by the setting CHROMIUM, or found on the PATH. */
export function chromiumPath() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((path) => existsSync(path))
}

/** Debian's root gets it installed, with letters for Chinese; anyone else is told what to install. */
export function provideChromium() {
  if (chromiumPath()) return
  const system = existsSync('/etc/os-release') ? readFileSync('/etc/os-release', 'utf8') : ''
  if (!/^ID(_LIKE)?=.*debian/m.test(system) || process.getuid?.() !== 0) {
    console.error('The browser journeys need Chromium: install it, or name it in the setting CHROMIUM.')
    process.exit(1)
  }
  execSync('apt-get update -qq && apt-get install -y -qq chromium fonts-noto-cjk', {
    stdio: ['ignore', 'ignore', 'inherit'],
  })
}
