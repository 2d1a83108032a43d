const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const networkBack = () => new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

/**
 * What responds to a request: the app's server, or a network with a login page. `undefined` if there is no connection
 * or a gateway can't reach the server.
 */
const whoAnswers = (): Promise<'server' | 'network' | undefined> =>
  fetch('/manifest.json', {
    method: 'HEAD',
    cache: 'no-store',
    redirect: 'manual',
    signal: AbortSignal.timeout(5000),
  }).then(
    ({ type, status, headers }) => {
      const isElsewhere = type === 'opaqueredirect' || headers.get('content-type')?.startsWith('text/html')
      return isElsewhere ? 'network' : status < 500 ? 'server' : undefined
    },
    () => undefined,
  )
export const isOnline = async () => (await whoAnswers()) === 'server'
/** Whether anything responds. A public network's login page counts, too, as the user sees it after the app restarts. */
export const isAnswered = async () => Boolean(await whoAnswers())

let awaited: Promise<boolean> | undefined
/**
 * Resolves when the app's server responds: with true if the connection was lost until then. All callers share one
 * check, which pauses while the phone has no network.
 */
export const untilOnline = () => (awaited ??= untilOpen().finally(() => (awaited = undefined)))

const listeners = new Set<() => void>()
/** Calls the listener each time a lost connection is back. */
export const onOnline = (listener: () => void) => void listeners.add(listener)
async function untilOpen() {
  const wasLost = await until(isOnline)
  if (wasLost) listeners.forEach((listener) => listener())
  return wasLost
}

/** Repeats the check until it succeeds. Returns whether the phone was offline or a check has failed. */
export async function until(isBack: () => Promise<boolean>): Promise<boolean> {
  let wasLost = !navigator.onLine
  for (let wait = 1000; ; wait = Math.min(2 * wait, 15_000)) {
    if (!navigator.onLine) await networkBack()
    if (await isBack()) return wasLost
    wasLost = true
    await Promise.race([pause(wait), networkBack()])
  }
}
