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

const folderHashes = new Map<string, string>()
function hashOfFolder(folder: string) {
  if (!folderHashes.has(folder)) {
    const hash = createHash('sha256')
    for (const name of readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort()) {
      const file = join(folder, name)
      if (statSync(file).isFile()) hash.update(name).update(readFileSync(file))
    }
    folderHashes.set(folder, hash.digest('hex').slice(0, 8))
  }
  return folderHashes.get(folder)!
}

/** Adds a hash of the folder's content to a URL, as the file name may only be known at runtime. */
function withHash(url: string) {
  const [fixedPart] = url.split('${')
  const folder = join('public', fixedPart.slice(0, fixedPart.lastIndexOf('/')))
  return existsSync(folder) ? `${url}?v=${hashOfFolder(folder)}` : url
}

/** Adds content hashes to the URLs of pictures, music and videos, so that phones can cache them until they change. */
export const assetHashes = (): Plugin => ({
  name: 'asset-hashes',
  apply: 'build',
  enforce: 'post',
  buildStart: () => folderHashes.clear(),
  renderChunk: (code) =>
    code.replace(IN_CODE, (_, quote = '`', plain, _backtick, pattern) => quote + withHash(plain ?? pattern) + quote),
})

export const assetHashesInStyles: AcceptedPlugin = {
  postcssPlugin: 'asset-hashes',
  Declaration(declaration) {
    if (!declaration.value.includes('url(') || declaration.value.includes('?v=')) return
    declaration.value = declaration.value.replace(IN_STYLE, (_, start, url) => start + withHash(url))
  },
}
