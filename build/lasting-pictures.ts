import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { AcceptedPlugin } from 'postcss'
import type { Plugin } from 'vite'

const FILE = String.raw`\.(?:png|gif|jpg|webp|avif|mp3|mp4)`
/** "/static/home/tab1.png", or `/static/home/${icon}.png` */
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
 * All files in a folder have the same mark: of a name that is put together at runtime only the folder is known, and
 * one file with two marks would be fetched twice.
 */
function marked(address: string) {
  const [known, ...unknown] = address.split('${')
  const folder = join('public', known.slice(0, known.lastIndexOf('/')))
  return existsSync(folder) ? `${address}?v=${markOf(folder, unknown.length > 0)}` : address
}

/**
 * Addresses of files in public/ carry a mark of their content, so that a phone keeps the files for good and asks for
 * them again only when they have changed. Pages write them without.
 */
export const lastingPictures = (): Plugin => ({
  name: 'lasting-pictures',
  apply: 'build',
  enforce: 'post',
  buildStart: () => marks.clear(),
  renderChunk: (code) =>
    code.replace(IN_CODE, (_, quote = '`', plain, _backtick, pattern) => quote + marked(plain ?? pattern) + quote),
})

export const lastingPicturesInStyles: AcceptedPlugin = {
  postcssPlugin: 'lasting-pictures',
  Declaration(declaration) {
    if (!declaration.value.includes('url(') || declaration.value.includes('?v=')) return
    declaration.value = declaration.value.replace(IN_STYLE, (_, start, address) => start + marked(address))
  },
}
