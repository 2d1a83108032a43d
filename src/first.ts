/** The build inserts this script into index.html. It runs before any file of the app is loaded. */

import { isReachable, waitUntil } from './platform/connection'

// The first pages are dark, so the window is dark while they load.
if (/^$|fanye|tabbar\/home/.test(location.hash)) document.documentElement.classList.add('night')

const [entry] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
const isReload = entry?.type === 'reload'
/** How long to wait for the next file, in ms. Longer after a reload, as the connection may just be slow. */
const LOAD_TIMEOUT_MS = isReload ? 60_000 : 15_000
let lastLoadAt = 0
new PerformanceObserver(() => (lastLoadAt = performance.now())).observe({ type: 'resource' })

const hasPage = () => Boolean(document.querySelector('.page'))
const checkTimer = setInterval(() => {
  if (hasPage()) clearInterval(checkTimer)
  else if (performance.now() - lastLoadAt > LOAD_TIMEOUT_MS) showConnectionError()
}, 1000)

function onLoadError({ target }: Event) {
  const isNeeded =
    target instanceof HTMLScriptElement || (target instanceof HTMLLinkElement && target.rel === 'stylesheet')
  if (isNeeded && !hasPage()) showConnectionError()
}
document.addEventListener('error', onLoadError, true)
window.addEventListener('stranded', showConnectionError)

/** Covers the window with an error, and restarts the app when the connection is back. */
function showConnectionError() {
  if (document.querySelector('#stranded')) return
  clearInterval(checkTimer)
  // Otherwise, the window may stay empty until pending requests have ended.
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
  // If a reload hasn't helped, waits before the next one: the server may respond although files are missing.
  const reloadDelay = new Promise((resolve) => setTimeout(resolve, isReload ? 5000 : 0))
  void Promise.all([waitUntil(isReachable), reloadDelay]).then(() => location.reload())
}
