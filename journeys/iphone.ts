import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createServer, type AddressInfo } from 'node:net'
import { createInterface } from 'node:readline'
import { PASSWORD, phoneOf } from '../backend/seed/people'

const TIMEOUT_MS = 30_000
/** The app detects an iPhone by its user agent. */
const USER_AGENT =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.4 Mobile/15E148 Safari/604.1'
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
/** Key for element ids in the WebDriver protocol. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'
type Element = { [ELEMENT]: string }

async function freePort() {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  server.close()
  return port
}

/** Opens a browser with the engine of iPhones on a virtual screen. `user` is the number of a test user, from 1. */
export async function openIphone(address: string, user: number) {
  const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '500x1000x24'], {
    stdio: ['ignore', 'pipe', 'ignore'],
  })
  const [display] = await once(createInterface(screen.stdout), 'line')
  const port = await freePort()
  // WebKit's default encoder records no pictures here, and without an audio device there is no sound.
  const GST_PLUGIN_FEATURE_RANK = 'openh264enc:MAX,fakeaudiosink:MAX'
  const env = { ...process.env, DISPLAY: `:${display}`, GST_PLUGIN_FEATURE_RANK }
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], { env, stdio: 'ignore' })

  async function sendCommand<T>(method: 'GET' | 'POST' | 'DELETE', path: string, data?: object): Promise<T> {
    const response = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: data && JSON.stringify(data) })
    const { value } = (await response.json()) as { value: T }
    if (!response.ok) throw new Error(JSON.stringify(value))
    return value
  }
  async function until<T>(find: () => Promise<T | undefined | null | false>, name: string): Promise<T> {
    for (const start = Date.now(); Date.now() - start < TIMEOUT_MS; await pause(100)) {
      const found = await find().catch(() => undefined)
      if (found) return found
    }
    throw new Error(`Not found: ${name}`)
  }
  const options = { 'webkitgtk:browserOptions': { args: ['--automation', `--user-agent=${USER_AGENT}`] } }
  const start = () => sendCommand<{ sessionId: string }>('POST', '/session', { capabilities: { alwaysMatch: options } })
  const { sessionId } = await until(start, 'WebKit')
  const session = `/session/${sessionId}`
  await sendCommand('POST', `${session}/window/rect`, { width: 390, height: 900 })

  const phone = {
    open: (page: string) => sendCommand('POST', `${session}/url`, { url: page }),
    run: <T, Values extends unknown[]>(work: (...values: Values) => T | Promise<T>, ...values: Values) =>
      sendCommand<T>('POST', `${session}/execute/async`, {
        script: `const done = arguments[arguments.length - 1]
          Promise.resolve((${work})(...[...arguments].slice(0, -1))).then(done, (fault) => done(String(fault)))`,
        args: values,
      }),
    /** Returns the last visible element with this text, label or placeholder. Waits until there is one. */
    find: (text: string) =>
      until(
        () =>
          phone.run((text) => {
            const named = [...document.querySelectorAll<HTMLElement>('body *')].filter(
              (element) =>
                element.getClientRects().length > 0 &&
                [
                  element.textContent?.trim(),
                  element.getAttribute('aria-label'),
                  element.getAttribute('placeholder'),
                ].includes(text),
            )
            return named.at(-1) as unknown as Element | undefined
          }, text),
        `“${text}”`,
      ),
    /** Taps the centre of the element. If another element covers it, that one gets the tap. */
    tap: (text: string) =>
      until(async () => {
        const origin = await phone.find(text)
        // The app ignores taps on a pop-up that has just opened, as they may belong to a double tap.
        if (await phone.run(() => Boolean(document.querySelector('[aria-modal=true]')))) await pause(400)
        const finger = [
          { type: 'pointerMove', duration: 0, origin, x: 0, y: 0 },
          { type: 'pointerDown', button: 0 },
          { type: 'pointerUp', button: 0 },
        ]
        // Fails while the element is still moving into view, so try again.
        await sendCommand('POST', `${session}/actions`, {
          actions: [{ type: 'pointer', id: 'finger', actions: finger }],
        })
        return true
      }, `“${text}” to tap`),
    /** Types into a field. For file inputs, `text` is the path of a file; call `suppressFileDialog` first. */
    async type(field: Element, text: string) {
      await sendCommand('POST', `${session}/element/${field[ELEMENT]}/value`, { text })
    },
    /** Prevents the file dialog from opening, because the driver would close it immediately. */
    suppressFileDialog: () => phone.run(() => void (HTMLInputElement.prototype.click = () => {})),
    element: (selector: string) =>
      until(
        () => sendCommand<Element>('POST', `${session}/element`, { using: 'css selector', value: selector }),
        selector,
      ),
    back: () => sendCommand('POST', `${session}/back`, {}),
    picture: async () => Buffer.from(await sendCommand<string>('GET', `${session}/screenshot`), 'base64'),
    async close() {
      await sendCommand('DELETE', session).catch(() => undefined)
      driver.kill()
      screen.kill()
    },
  }

  await phone.open(address + '/#/pages/login/login')
  await phone.run(
    async (username, password) => {
      const body = JSON.stringify({ username, password, type: 'mima', codepass: '' })
      const { data, map } = await (await fetch('/vaxi-api/vj/login', { method: 'POST', body })).json()
      const { frsUserId, lnqUserId, pmzUserId, xwUserId: kvrUserId, vqappUserId: vqUserId } = map
      const kept = { userid: { frsUserId, lnqUserId, pmzUserId, kvrUserId, vqUserId }, access_token: data }
      Object.entries(kept).forEach(([key, value]) => localStorage.setItem(key, JSON.stringify(value)))
      localStorage.setItem('privacyAgreed', 'true')
    },
    phoneOf(user - 1),
    PASSWORD,
  )
  await phone.open('about:blank')
  return phone
}
