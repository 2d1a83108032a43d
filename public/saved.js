// Service worker for saved files and notifications. Also opens the app without a connection, as an app on the home
// screen has no reload button.
self.addEventListener('install', (event) => {
  self.skipWaiting()
  void saveStartPage(fetch('/'))
})
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))
self.addEventListener('fetch', (event) => {
  const { mode, destination, url } = event.request
  const { origin, pathname } = new URL(url)
  if (origin !== location.origin) return
  if (pathname.startsWith('/saved/')) event.respondWith(savedFile(event.request))
  else if (mode === 'navigate' && destination === 'document' && !/\.\w+$/.test(pathname)) event.respondWith(startPage(event))
})

const START_TIMEOUT_MS = 10_000
async function startPage(event) {
  const response = fetch(event.request)
  event.waitUntil(saveStartPage(response))
  const savedPage = async () => (await caches.match('/', { cacheName: 'start' })) ?? response
  const afterTimeout = new Promise((resolve) => setTimeout(resolve, START_TIMEOUT_MS)).then(savedPage)
  // Gateways respond with a status from 500 if they can't reach the server.
  const currentPage = response.then((page) => (page.status < 500 ? page : savedPage()), savedPage)
  return Promise.race([currentPage, afterTimeout])
}
/** Saves the start page, but not the login page of a public network. */
async function saveStartPage(response) {
  try {
    const page = (await response).clone()
    if ((await page.clone().text()).includes('id="app"')) await (await caches.open('start')).put('/', page)
  } catch {
    // Without a connection, the page that was saved before stays.
  }
}

async function savedFile({ url, headers, destination }) {
  const saved = await (await caches.open('saved')).match(url)
  if (!saved) {
    // Phones delete saved files if they run out of space, even while the app is open.
    const source = destination === 'image' && new URL(url).searchParams.get('from')
    return source ? Response.redirect(new URL(source, url)) : new Response(null, { status: 404 })
  }
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.get('range') ?? '') ?? []
  if (!from) return saved
  // Some phones only play videos that they can load in parts.
  const file = await saved.blob()
  const end = Math.min(Number(to || Infinity), file.size - 1)
  return new Response(file.slice(Number(from), end + 1, file.type), {
    status: 206,
    headers: {
      'content-type': file.type,
      'content-length': String(end + 1 - Number(from)),
      'content-range': `bytes ${from}-${end}/${file.size}`,
    },
  })
}

// A push only wakes the service worker, which fetches the messages. So the push service doesn't learn them, and the
// server decides who gets them.
self.addEventListener('push', (event) => event.waitUntil(showPushes()))
self.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(openApp(event.notification.data))
})

const FETCH_TIMEOUT_MS = 10_000
async function sendFrame(frame) {
  const options = { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(frame) }
  const response = await fetch('/phone/pushes', { ...options, signal: AbortSignal.timeout(FETCH_TIMEOUT_MS) })
  if (!response.ok) throw new Error(response.statusText)
  return response.json()
}
const notify = (title, options) => self.registration.showNotification(title, { icon: '/static/app/192.png', ...options })

/** Shows the waiting messages. iPhones end the subscription if a push shows nothing, so there is always one. */
async function showPushes() {
  const notifications = await self.registration.getNotifications()
  const shown = notifications.flatMap(({ data }) => data?.about ?? [])
  const answers = await sendFrame({ shown }).catch(() => undefined)
  // The app shows the message when it is opened.
  if (!answers) return notify('Novaru', { body: '您有一条新消息', tag: 'unknown' })
  const isOver = ({ data }) => answers.some(({ kind, about }) => kind === 'over' && about === data?.about)
  for (const notification of notifications) if (isOver(notification) || !notification.data) notification.close()
  const pushes = answers.filter(({ kind }) => kind === 'push')
  if (!pushes.length) return notify('Novaru', { body: '没有新消息', tag: 'none', silent: true })
  // The newest message about a subject replaces the earlier one, and rings again.
  for (const { title, text, payload, about, sentAt } of pushes)
    await notify(title, { body: text, tag: about, renotify: true, timestamp: sentAt, data: { payload, about } })
  await sendFrame({ received: pushes.map(({ id }) => id) }).catch(() => undefined)
}

async function openApp(data) {
  const windows = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  const app = windows.find(({ url }) => new URL(url).pathname === '/')
  if (!app) return self.clients.openWindow(data ? `/?push=${encodeURIComponent(JSON.stringify(data.payload))}` : '/')
  if (data) app.postMessage({ payload: data.payload })
  return app.focus()
}
