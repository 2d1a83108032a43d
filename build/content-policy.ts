import type { Plugin } from 'vite'

/** What may run in the app's pages: their own scripts only. */
export const CONTENT_POLICY = "script-src 'self'; worker-src 'self' blob:; object-src 'none'; base-uri 'self'"

/** Each page carries it itself, too: in a phone's shell no server adds it. */
export const contentPolicy = (): Plugin => ({
  name: 'content-policy',
  transformIndexHtml: () => [
    {
      tag: 'meta',
      attrs: { 'http-equiv': 'Content-Security-Policy', content: CONTENT_POLICY },
      injectTo: 'head-prepend',
    },
  ],
})
