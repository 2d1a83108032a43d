const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const networkReturn = () => new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

/** Returns what responds to a request: the app's server, or the network, for example with a login page. */
const findResponder = (): Promise<'server' | 'network' | undefined> =>
  fetch('/manifest.json', {
    method: 'HEAD',
    cache: 'no-store',
    redirect: 'manual',
    signal: AbortSignal.timeout(5000),
  }).then(
    ({ type, status, headers }) => {
      if (status >= 500) return
      const isLoginPage = type === 'opaqueredirect' || headers.get('content-type')?.startsWith('text/html')
      return isLoginPage ? 'network' : 'server'
    },
    () => undefined,
  )
export const isOnline = async () => (await findResponder()) === 'server'
/** Also true if the network responds instead of the app's server, for example with a login page. */
export const isReachable = async () => Boolean(await findResponder())

let pendingCheck: Promise<boolean> | undefined
/** Waits until the app's server responds. Returns whether the connection had been lost. */
export const untilOnline = () => (pendingCheck ??= waitForServer().finally(() => (pendingCheck = undefined)))

const listeners = new Set<() => void>()
export const onOnline = (listener: () => void) => void listeners.add(listener)
async function waitForServer() {
  const wasLost = await waitUntil(isOnline)
  if (wasLost) listeners.forEach((listener) => listener())
  return wasLost
}

/** Repeats the check until it succeeds. Returns whether the phone was offline or a check has failed. */
export async function waitUntil(check: () => Promise<boolean>): Promise<boolean> {
  let wasLost = !navigator.onLine
  for (let wait = 1000; ; wait = Math.min(2 * wait, 15_000)) {
    if (!navigator.onLine) await networkReturn()
    if (await check()) return wasLost
    wasLost = true
    await Promise.race([sleep(wait), networkReturn()])
  }
}
