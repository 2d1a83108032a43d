/** Shows the PDF from the query parameter `file`. Draws pages when they come near the screen. */

// The standard build of the library only supports the latest browsers.
import { getDocument, GlobalWorkerOptions, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import PdfWorker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'

GlobalWorkerOptions.workerPort = new PdfWorker()
/** URL of the folder with fonts, character maps and image decoders that documents may need. */
const pdfAssets = location.origin + (import.meta.env.DEV ? '/node_modules/pdfjs-dist/' : '/hybrid/html/web/pdf/')
const HORIZONTAL_MARGINS = 24
const url = new URLSearchParams(location.search).get('file') ?? ''
const message = document.querySelector('p')!
// Tells the app that the page has loaded.
document.body.dataset.runs = ''

async function drawPage(pdf: PDFDocumentProxy, canvas: HTMLCanvasElement) {
  const page = await pdf.getPage(Number(canvas.dataset.page))
  const width = (document.body.clientWidth - HORIZONTAL_MARGINS) * devicePixelRatio
  const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width })
  Object.assign(canvas, { width: viewport.width, height: viewport.height })
  await page.render({ canvas, viewport }).promise
}

async function open() {
  const pdf = await getDocument({
    url,
    cMapUrl: pdfAssets + 'cmaps/',
    standardFontDataUrl: pdfAssets + 'standard_fonts/',
    wasmUrl: pdfAssets + 'wasm/',
    iccUrl: pdfAssets + 'iccs/',
  }).promise
  const { width, height } = (await pdf.getPage(1)).getViewport({ scale: 1 })
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        if (!isIntersecting) continue
        observer.unobserve(target)
        void drawPage(pdf, target as HTMLCanvasElement)
      }
    },
    { rootMargin: '100%' },
  )
  message.remove()
  for (let page = 1; page <= pdf.numPages; page++) {
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    canvas.dataset.page = String(page)
    document.body.append(canvas)
    observer.observe(canvas)
  }
}

open().catch(() => {
  message.textContent = '文件打不开，请稍后再试'
  const button = Object.assign(document.createElement('button'), { textContent: '重新加载' })
  button.onclick = () => location.reload()
  message.append(button)
})
