import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const library = fileURLToPath(new URL('../node_modules/pdfjs-dist/', import.meta.url))
const folders = ['cmaps', 'standard_fonts', 'wasm', 'iccs']

/** Copies files that the PDF library loads on demand, such as fonts and image decoders. */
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
