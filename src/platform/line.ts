const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
const networkBack = () => new Promise((resolve) => window.addEventListener('online', resolve, { once: true }))

/** Whether the server that the app comes from answers, and not a gateway in its place. */
export const isLineOpen = () =>
  fetch('/manifest.json', { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(5000) }).then(
    ({ status }) => status < 500,
    () => false,
  )

let awaited: Promise<boolean> | undefined
/**
 * Settles once it does; true when that took a while. However many wait for it, one asks, and nobody does while the phone
 * has no network.
 */
export const lineBack = () => (awaited ??= untilOpen().finally(() => (awaited = undefined)))

async function untilOpen() {
  for (let wait = 1000; ; wait = Math.min(2 * wait, 15_000)) {
    if (!navigator.onLine) await networkBack()
    if (await isLineOpen()) return wait > 1000
    await Promise.race([pause(wait), networkBack()])
  }
}
