// Gives the app's saved files back under their addresses.
self.addEventListener('install', () => self.skipWaiting())
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))
self.addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url)
  if (origin !== location.origin || !pathname.startsWith('/saved/')) return
  event.respondWith(answer(pathname, event.request.headers.get('range')))
})

async function answer(pathname, range) {
  const saved = await (await caches.open('saved')).match(pathname)
  if (!saved) return new Response(null, { status: 404 })
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? []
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
