// Gives the app's saved files back under their addresses, and its first page where the line is lost before it has come:
// an app on the home screen has no button to load it again.
self.addEventListener('install', (event) => {
  self.skipWaiting()
  void keepStart(fetch('/'))
})
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))
self.addEventListener('fetch', (event) => {
  const { mode, destination, url } = event.request
  const { origin, pathname } = new URL(url)
  if (origin !== location.origin) return
  if (pathname.startsWith('/saved/')) event.respondWith(answer(event.request))
  else if (mode === 'navigate' && destination === 'document' && !/\.\w+$/.test(pathname)) event.respondWith(start(event))
})

const PATIENCE = 10_000
async function start(event) {
  const fresh = fetch(event.request)
  event.waitUntil(keepStart(fresh))
  const last = async () => (await caches.match('/', { cacheName: 'start' })) ?? fresh
  const late = new Promise((resolve) => setTimeout(resolve, PATIENCE)).then(last)
  // A gateway that can't reach the server has nothing to tell either.
  return Promise.race([fresh.then((page) => (page.status < 500 ? page : last()), last), late])
}
/** Not the page of a network that wants a login first. */
async function keepStart(fresh) {
  try {
    const page = (await fresh).clone()
    if ((await page.clone().text()).includes('id="app"')) await (await caches.open('start')).put('/', page)
  } catch {
    // The one before stays.
  }
}

async function answer({ url, headers, destination }) {
  const saved = await (await caches.open('saved')).match(url)
  if (!saved) {
    // A phone that is short of room takes files away, also while the app runs.
    const source = destination === 'image' && new URL(url).searchParams.get('from')
    return source ? Response.redirect(new URL(source, url)) : new Response(null, { status: 404 })
  }
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.get('range') ?? '') ?? []
  if (!from) return saved
  // Some phones play a film only in parts.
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
