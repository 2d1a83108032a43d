import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { AcceptedPlugin } from 'postcss'
import type { Plugin } from 'vite'

const FILE = String.raw`\.(?:png|gif|jpg|webp|avif|mp3|mp4)`
/** Matches "/static/home/tab1.png" and `/static/home/${icon}.png`. */
const IN_CODE = new RegExp(
  String.raw`(["'])(/[\w./-]+/[^"'\n]+${FILE})\1|(${'`'})(/[\w./-]+/[^${'`'}]+${FILE})${'`'}`,
  'g',
)
const IN_STYLE = new RegExp(String.raw`(url\(["']?)(/[\w./-]+/[^"')]+${FILE})`, 'g')

const marks = new Map<string, string>()
function markOf(folder: string, recursive: boolean) {
  const key = `${folder} ${recursive}`
  if (!marks.has(key)) {
    const hash = createHash('sha256')
    for (const name of readdirSync(folder, { recursive, encoding: 'utf8' }).sort()) {
      const file = join(folder, name)
      if (statSync(file).isFile()) hash.update(name).update(readFileSync(file))
    }
    marks.set(key, hash.digest('hex').slice(0, 8))
  }
  return marks.get(key)!
}

/**
 * Adds a hash to a URL. All files in a folder share it: for names built at runtime only the folder is known, and a file
 * with two different URLs would be loaded twice.
 */
function marked(address: string) {
  const [known, ...unknown] = address.split('${')
  const folder = join('public', known.slice(0, known.lastIndexOf('/')))
  return existsSync(folder) ? `${address}?v=${markOf(folder, unknown.length > 0)}` : address
}

/**
 * Adds content hashes to the URLs of files in public/, so that phones can cache them until they change. Source code
 * uses the URLs without hashes.
 */
export const assetHashes = (): Plugin => ({
  name: 'lasting-pictures',
  apply: 'build',
  enforce: 'post',
  buildStart: () => marks.clear(),
  renderChunk: (code) =>
    code.replace(IN_CODE, (_, quote = '`', plain, _backtick, pattern) => quote + marked(plain ?? pattern) + quote),
})

export const assetHashesInStyles: AcceptedPlugin = {
  postcssPlugin: 'lasting-pictures',
  Declaration(declaration) {
    if (!declaration.value.includes('url(') || declaration.value.includes('?v=')) return
    declaration.value = declaration.value.replace(IN_STYLE, (_, start, address) => start + marked(address))
  },
}
