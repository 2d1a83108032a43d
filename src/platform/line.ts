const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const networkBack = () => new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

/**
 * Who answers: the server that the app comes from, or a network that wants a login first and has a page of its own in
 * place of everything. Nobody does on a lost line, and a gateway that can't reach the server is nobody.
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
export const isLineOpen = async () => (await whoAnswers()) === 'server'
/** Enough to start anew: a network that wants a login then shows it. */
export const isAnswered = async () => Boolean(await whoAnswers())

let awaited: Promise<boolean> | undefined
/**
 * Settles once it is open; true when that took a while. However many wait for it, one asks, and nobody does while the
 * phone has no network.
 */
export const lineBack = () => (awaited ??= untilOpen().finally(() => (awaited = undefined)))

const listeners = new Set<() => void>()
/** Hears each time that a lost line is back, whoever has waited for it. */
export const onLineBack = (listener: () => void) => void listeners.add(listener)
async function untilOpen() {
  const wasLost = await until(isLineOpen)
  if (wasLost) listeners.forEach((listener) => listener())
  return wasLost
}

export async function until(isBack: () => Promise<boolean>) {
  for (let wait = 1000; ; wait = Math.min(2 * wait, 15_000)) {
    if (!navigator.onLine) await networkBack()
    if (await isBack()) return wait > 1000
    await Promise.race([pause(wait), networkBack()])
  }
}
