import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { contentPolicy } from './build/content-policy.ts'
import { firstScript } from './build/first-script.ts'
import { guardTaps } from './build/guard-taps.ts'
import { lastingPictures, lastingPicturesInStyles } from './build/lasting-pictures.ts'
import { oldFiles } from './build/old-files.ts'
import { lastingNames, parcels } from './build/parcels.ts'
import { pdfParts } from './build/pdf-parts.ts'
import { reachTaps } from './build/reach-taps.ts'
import { rpx } from './build/rpx.ts'
import { silentIcons } from './build/silent-icons.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** The parts of the component kit, each by itself: out of its index nobody sees which ones a page needs. */
function kit(tag: string) {
  const [, name] = /^Van([A-Z]\w*)$/.exec(tag) ?? []
  if (!name) return
  const from = `vant/es/${name.replace(/\B[A-Z]/g, '-$&').toLowerCase()}`
  const sideEffects = [`${from}/style/index`]
  if (/^Swipe(Cell)?$/.test(name)) sideEffects.push('@/platform/swipes')
  return { name, from, sideEffects }
}

export default defineConfig({
  plugins: [
    vue({ template: { compilerOptions: { nodeTransforms: [guardTaps, reachTaps] }, transformAssetUrls: false } }),
    // Pages use the shared blocks and the component kit by their tags alone.
    Components({ dirs: ['src/components'], resolvers: [kit], dts: false }),
    firstScript(),
    contentPolicy(),
    lastingPictures(),
    pdfParts(),
    oldFiles(),
  ],
  resolve: { alias: { '@': folder('src'), records: folder('records'), contract: folder('contract') } },
  css: { postcss: { plugins: [rpx, silentIcons, lastingPicturesInStyles] } },
  // Found only as pages ask for its parts: prepared in advance, each new part would reload the page.
  optimizeDeps: { exclude: ['vant'] },
  // Live reload serves the whole folder, but nobody's data.
  server: { fs: { deny: ['**/novaru.db*', '**/uploads/**', '.env', '.env.*', '*.{crt,pem}', '**/.git/**'] } },
  build: {
    // The README says so.
    target: ['chrome119', 'safari17.4'],
    chunkSizeWarningLimit: 800,
    reportCompressedSize: false,
    chunkImportMap: true,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      experimental: { chunkImportMap: lastingNames },
      // Short names would be dealt out anew with each that is added, and so in every file that knows one.
      output: { codeSplitting: parcels, minifyInternalExports: false },
      // The app, the pages in which it shows documents and books, and one for those who don't have it.
      input: [
        'index.html',
        'hybrid/html/web/viewer.html',
        'hybrid/html/book/yulan-simple.html',
        'hybrid/html/book/yulan.html',
        'hybrid/html/post/index.html',
      ],
      checks: { bundlerTimings: false },
    },
  },
})
