import { afterEach, vi } from 'vitest'
import { startSession } from '@/common/session'
import type { Query } from '@/platform/page-urls'
import { hideTopPage, navigateTo, reLaunch, systemBack } from '@/platform/navigation'
import { start } from '@/start'
import { requsetVj } from '@/utils/requset'
import { PASSWORD, phoneOf } from '../backend/seed/people'
import { callers as callersOf } from '../backend/testing'
import { pendingWork } from './running'
import { connectBackend, type BackendConnection } from './world'

export { withLateFrames, withLostResponses, withOtherFormats, withoutNetwork, withServerErrors } from './world'

let started: Promise<unknown> | undefined
let callers: ReturnType<typeof callersOf>

/** Other users of the app at the same time: `const zhou = await otherUsers().logIn(4)`. */
export const otherUsers = () => callers

/** Waits until all pending work is done, advances the clock by `ms`, and waits again. */
export async function flush(ms = 0) {
  await waitForIdle()
  await vi.advanceTimersByTimeAsync(ms)
  await waitForIdle()
}
async function waitForIdle() {
  await untilNoRequests()
  await vi.dynamicImportSettled()
  await untilNoRequests()
}
async function untilNoRequests() {
  for (let turn = 0; turn < 12; turn = pendingWork.size ? 0 : turn + 1) await new Promise((next) => setImmediate(next))
}

/**
 * Opens a page after a restart of the app. `as` is the number of a test user, from 1; without it, the user is a guest.
 * `at` replaces the local backends for the whole test file.
 */
export async function openApp(
  url: string,
  { as, query, at }: { as?: number; query?: Query; at?: BackendConnection } = {},
) {
  vi.useFakeTimers({
    toFake: [
      'setTimeout',
      'clearTimeout',
      'setInterval',
      'clearInterval',
      'requestAnimationFrame',
      'cancelAnimationFrame',
      'Date',
    ],
    shouldAdvanceTime: false,
  })
  if (!started) {
    callers = callersOf(connectBackend(at))
    localStorage.setItem('privacyAgreed', 'true')
    document.body.innerHTML = '<div id="app"></div>'
    started = start('#app')
  }
  await flush()
  if (as) {
    const data = { username: phoneOf(as - 1), password: PASSWORD, type: 'mima', codepass: '' } as const
    startSession(await requsetVj({ url: 'login', data }))
  }
  await closeApp()
  await flush()
  await navigateTo(url, query)
  await flush(400)
}

/** Closes all pages like a phone that ends the app: they are hidden, but don't notice that they close. */
async function closeApp() {
  hideTopPage()
  const stored: Record<string, string> = { ...localStorage }
  await reLaunch('/pages/tabbar/home')
  const draftKeys = JSON.parse(stored.draftKeys ?? '[]') as string[]
  for (const key of ['draftKeys', ...draftKeys]) if (stored[key]) localStorage.setItem(key, stored[key])
}

const isShown = (element: Element): boolean => {
  for (let node: HTMLElement | null = element as HTMLElement; node; node = node.parentElement) {
    if (node.style.display === 'none') return false
  }
  return true
}
export const screenText = () =>
  [...document.querySelectorAll('.page, .van-toast, .van-dialog, .van-popup, .van-notify')]
    .filter(isShown)
    .map((element) => element.textContent)
    .join('\n')

const lastOf = <T>(elements: T[], name: string): T => {
  const found = elements.at(-1)
  if (!found) throw new Error(`There is no ${name} on the screen:\n${screenText()}`)
  return found
}

/** Taps the last visible element with this text or label. */
export async function tap(text: string) {
  const matches = [...document.querySelectorAll<HTMLElement>('body *')].filter(
    (element) =>
      isShown(element) && (element.textContent?.trim() === text || element.getAttribute('aria-label') === text),
  )
  // Like a keyboard's click, this also counts on a question that has just opened.
  lastOf(matches, `“${text}”`).click()
  // Wait half a second, because the app ignores another tap until then.
  await flush(500)
}

/** Finds a field by placeholder or label. Ignores a character counter in the label. */
function fieldOf(name: string): HTMLInputElement {
  const labelOf = (field: HTMLInputElement) =>
    field
      .closest('.van-field')
      ?.textContent?.trim()
      .replace(/\d+\/\d+$/, '')
  const fields = [...document.querySelectorAll<HTMLInputElement>('input, textarea')]
  return lastOf(
    fields.filter((field) => isShown(field) && [field.placeholder, labelOf(field)].includes(name)),
    `field “${name}”`,
  )
}
export const valueOf = (field: string) => fieldOf(field).value

/** Types into a field, or selects an option if it opens a picker. */
export async function type(field: string, text: string) {
  const input = fieldOf(field)
  if (input.readOnly) {
    input.click()
    await flush(500)
    await tap(text)
    return tap('确定')
  }
  input.value = text
  input.dispatchEvent(new Event('input', { bubbles: true }))
  await flush()
}

export async function back() {
  systemBack()
  await flush(400)
}

afterEach(async () => {
  if (started) await flush(10_000)
})
