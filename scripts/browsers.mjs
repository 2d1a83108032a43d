import { execSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const folders = (process.env.PATH ?? '').split(delimiter)
const found = (name) => folders.map((folder) => join(folder, name)).find((path) => existsSync(path))

export const chromiumPath = () =>
  process.env.CHROMIUM ??
  ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'].map(found).find(Boolean)

export const hasWebKit = () => ['WebKitWebDriver', 'Xvfb'].every(found)

/** Fails while another `apt-get` is running, as after the start of a new machine. */
const UPDATE = `timeout 300 sh -c 'until apt-get update -qq; do sleep 5; done'`
const INSTALL = 'apt-get install -y -qq -o DPkg::Lock::Timeout=300'

/** Installs missing browsers and a Chinese font if run as root on Debian. Otherwise says what to install. */
export function provideBrowsers() {
  if (chromiumPath() && hasWebKit()) return
  const system = existsSync('/etc/os-release') ? readFileSync('/etc/os-release', 'utf8') : ''
  if (/^ID(_LIKE)?=.*debian/m.test(system) && process.getuid?.() === 0) {
    const packages = [!chromiumPath() && 'chromium', 'fonts-noto-cjk', !hasWebKit() && 'webkit2gtk-driver xvfb']
    execSync(`${UPDATE} && ${INSTALL} ${packages.filter(Boolean).join(' ')}`, {
      stdio: ['ignore', 'ignore', 'inherit'],
    })
  } else if (!chromiumPath()) {
    console.error('The browser tests need Chromium. Install it, or set CHROMIUM to its path.')
    process.exit(1)
  } else {
    console.log(
      'Skipping the tests in WebKit, the engine of iPhones. They need WebKitWebDriver (webkit2gtk-driver) and Xvfb.',
    )
  }
}
