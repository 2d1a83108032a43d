import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

const INLINE = /<script(?![^>]*\ssrc=)[^>]*>(.*?)<\/script>/gs
const hashOf = (text: string) => `'sha256-${createHash('sha256').update(text).digest('base64')}'`

/** Adds a content security policy to each page. */
export const contentPolicy = (): Plugin => ({
  name: 'content-policy',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle }) {
      // Vite adds the import map after this plugin has run, so it isn't in the HTML yet.
      const files = bundle?.['importmap.json']
      const inline = [...html.matchAll(INLINE)].map(([, text]) => text)
      if (files?.type === 'asset') inline.push(String(files.source))
      const scripts = ["'self'", ...inline.map(hashOf)]
      const content = `script-src ${scripts.join(' ')}; worker-src 'self' blob:; object-src 'none'; base-uri 'self'`
      return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }]
    },
  },
})
