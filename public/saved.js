// Service worker for saved files. Also opens the app without a connection, as an app on the home screen has no reload
// button.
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
