import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { contentPolicy } from './build/content-policy.ts'
import { firstScript } from './build/first-script.ts'
import { guardTaps } from './build/guard-taps.ts'
import { assetHashes, assetHashesInStyles } from './build/asset-hashes.ts'
import { oldFiles } from './build/old-files.ts'
import { chunks, stableNames } from './build/chunks.ts'
import { pdfParts } from './build/pdf-parts.ts'
import { makeAccessible } from './build/reach-taps.ts'
import { rpx } from './build/rpx.ts'
import { silentIcons } from './build/silent-icons.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Imports Vant components from their own modules. The package's index would include all of them. */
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
    vue({ template: { compilerOptions: { nodeTransforms: [guardTaps, makeAccessible] }, transformAssetUrls: false } }),
    // Registers shared components and Vant by their tags, so that pages needn't import them.
    Components({ dirs: ['src/components'], resolvers: [kit], dts: false }),
    firstScript(),
    contentPolicy(),
    assetHashes(),
    pdfParts(),
    oldFiles(),
  ],
  resolve: { alias: { '@': folder('src'), records: folder('records'), contract: folder('contract') } },
  css: { postcss: { plugins: [rpx, silentIcons, assetHashesInStyles] } },
  // Pre-bundling Vant would reload the page for each component that is used for the first time.
  optimizeDeps: { exclude: ['vant'] },
  // The development server can serve all files of the project, so exclude user data and secrets.
  server: { fs: { deny: ['**/novaru.db*', '**/uploads/**', '.env', '.env.*', '*.{crt,pem}', '**/.git/**'] } },
  build: {
    // The README lists the same browser versions.
    target: ['chrome119', 'safari17.4'],
    chunkSizeWarningLimit: 800,
    reportCompressedSize: false,
    chunkImportMap: true,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      experimental: { chunkImportMap: stableNames },
      // Minified export names would change whenever one is added, and with them the hash of each importing file.
      output: { codeSplitting: chunks, minifyInternalExports: false },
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
