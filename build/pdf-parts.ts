import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const library = fileURLToPath(new URL('../node_modules/pdfjs-dist/', import.meta.url))
const folders = ['cmaps', 'standard_fonts', 'wasm', 'iccs']

/**
 * What the PDF library fetches when a document needs it: characters and fonts that the document doesn't bring along,
 * and decoders for scans. In live reload it comes from the library's own folder.
 */
export const pdfParts = (): Plugin => ({
  name: 'pdf-parts',
  apply: 'build',
  generateBundle() {
    for (const folder of folders) {
      for (const file of readdirSync(library + folder)) {
        const source = readFileSync(`${library}${folder}/${file}`)
        this.emitFile({ type: 'asset', fileName: `hybrid/html/web/pdf/${folder}/${file}`, source })
      }
    }
  },
})
