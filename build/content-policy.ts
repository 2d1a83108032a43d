import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

const INLINE = /<script(?![^>]*\ssrc=)[^>]*>(.*?)<\/script>/gs
const markOf = (text: string) => `'sha256-${createHash('sha256').update(text).digest('base64')}'`

/**
 * What may run in the app's pages: their own scripts only. Each page carries it itself, with the marks of what stands in
 * it: in a phone's shell no server adds it.
 */
export const contentPolicy = (): Plugin => ({
  name: 'content-policy',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle }) {
      // The list of files is written into the page last of all.
      const files = bundle?.['importmap.json']
      const inline = [...html.matchAll(INLINE)].map(([, text]) => text)
      if (files?.type === 'asset') inline.push(String(files.source))
      const scripts = ["'self'", ...inline.map(markOf)]
      const content = `script-src ${scripts.join(' ')}; worker-src 'self' blob:; object-src 'none'; base-uri 'self'`
      return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }]
    },
  },
})
