// Gives the app's saved files back under their addresses.
self.addEventListener('install', () => self.skipWaiting())
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))
self.addEventListener('fetch', (event) => {
  const { origin, pathname } = new URL(event.request.url)
  if (origin !== location.origin || !pathname.startsWith('/saved/')) return
  event.respondWith(
    caches.open('saved').then(async (shelf) => (await shelf.match(pathname)) ?? new Response(null, { status: 404 })),
  )
})
