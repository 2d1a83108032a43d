import { isReachable, waitUntil } from './platform/connection'

// The build inserts this into index.html. It runs before any file of the app is loaded.

// The first pages have a dark background, so the window has it, too, while they load.
if (/^$|fanye|tabbar\/home/.test(location.hash)) document.documentElement.classList.add('night')

const [entry] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
const isAgain = entry?.type === 'reload'
/**
 * How long to wait for the next file, in ms, as browsers don't report a lost connection. The second attempt gets more
 * time, as the connection may just be slow.
 */
const PATIENCE = isAgain ? 60_000 : 15_000
let heardAt = 0
new PerformanceObserver(() => (heardAt = performance.now())).observe({ type: 'resource' })

const hasBegun = () => Boolean(document.querySelector('.page'))
const watch = setInterval(() => {
  if (hasBegun()) clearInterval(watch)
  else if (performance.now() - heardAt > PATIENCE) startAnew()
}, 1000)

function hearFailure({ target }: Event) {
  const isNeeded =
    target instanceof HTMLScriptElement || (target instanceof HTMLLinkElement && target.rel === 'stylesheet')
  if (isNeeded && !hasBegun()) startAnew()
}
document.addEventListener('error', hearFailure, true)
window.addEventListener('stranded', startAnew)

/** Shows an error before any page exists, and restarts the app when the connection is back. */
function startAnew() {
  if (document.querySelector('#stranded')) return
  clearInterval(watch)
  // Cancels pending requests, which would keep the window empty.
  window.stop()
  const notice = document.createElement('div')
  notice.id = 'stranded'
  notice.style.cssText =
    'position:fixed;inset:0;z-index:9999;display:grid;gap:24px;place-content:center;justify-items:center;' +
    'font:16px system-ui,sans-serif;color:#fff;background:#070b22'
  notice.innerHTML =
    '<p role="alert">网络异常，正在重新连接…</p>' +
    '<button style="padding:10px 32px;font:inherit;color:#fff;background:#2b6fe0;border:0;border-radius:99px">重试</button>'
  document.documentElement.append(notice)
  const button = notice.querySelector('button')!
  button.onclick = async () => {
    button.textContent = '正在重试…'
    if (await isReachable()) location.reload()
    setTimeout(() => (button.textContent = '重试'), 500)
  }
  // If the app was already reloaded, waits before the next reload: the server may respond although files are missing.
  const pause = new Promise((resolve) => setTimeout(resolve, isAgain ? 5000 : 0))
  void Promise.all([waitUntil(isReachable), pause]).then(() => location.reload())
}
