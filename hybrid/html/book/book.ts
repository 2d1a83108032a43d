import { PageFlip } from 'page-flip/dist/js/page-flip.module.js'
// The standard build of the library only supports the latest browsers.
import { getDocument, GlobalWorkerOptions } from 'pdfjs-dist/legacy/build/pdf.mjs'
import PdfWorker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'

interface Options {
  loadingText: string
  doneText?: string
  /** Time before the overlay disappears after loading, in ms. */
  overlayDelay: number
  onTurn?: (page: number) => void
  errorText?: string
}

const SAMPLE = '/seed/textbooks/poems.pdf'
const TURN_DURATION_MS = 400
const [MAX_WIDTH, MAX_HEIGHT] = [600, 500]
/** Converts a page to a compressed image. Keeping all canvases would need too much memory. */
async function toImage(canvas: HTMLCanvasElement): Promise<HTMLImageElement> {
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  canvas.width = 0
  return Object.assign(new Image(), { src: URL.createObjectURL(blob!), decoding: 'async' })
}
const element = (id: string) => document.getElementById(id)!

/** Shows a PDF as a book with turning pages. */
export function openBook({ loadingText, doneText = '', overlayDelay, onTurn, errorText }: Options) {
  // Tells the app that the page has loaded.
  document.body.dataset.runs = ''
  const url = new URL(new URLSearchParams(location.search).get('url') || SAMPLE, location.href)
  const pdfAssets = location.origin + (import.meta.env.DEV ? '/node_modules/pdfjs-dist/' : '/hybrid/html/web/pdf/')
  let currentPage = 1
  let pageCount = 1
  let book: PageFlip | undefined

  const showStatus = (text: string, percent?: number) => {
    element('status').textContent = text
    const bar = document.getElementById('bar')
    if (bar && percent !== undefined) bar.style.width = `${percent}%`
  }
  function showPageNumber() {
    element('place').textContent = `${currentPage} / ${pageCount}`
    for (const id of ['first', 'previous']) (element(id) as HTMLButtonElement).disabled = currentPage <= 1
    for (const id of ['next', 'last']) (element(id) as HTMLButtonElement).disabled = currentPage >= pageCount
  }
  function addPage(content: HTMLElement) {
    const page = document.createElement('div')
    page.className = 'page'
    page.append(content)
    element('book').append(page)
  }
  function createBook(width: number, height: number) {
    const pages = document.querySelectorAll<HTMLElement>('.page')
    const book = new PageFlip(element('book'), {
      width,
      height,
      flippingTime: TURN_DURATION_MS,
      maxShadowOpacity: 0.4,
      swipeDistance: 10,
      usePortrait: true,
      mobileScrollSupport: false,
    })
    book.loadFromHTML(pages)
    // Turn the page after a slow swipe, too.
    book.getUI().swipeTimeout = Infinity
    book.on('flip', ({ data }) => {
      currentPage = data + 1
      showPageNumber()
      onTurn?.(currentPage)
    })
    return book
  }
  const maxPageSize = () => [Math.min(0.85 * innerWidth, MAX_WIDTH), Math.min(0.7 * innerHeight, MAX_HEIGHT)]

  async function drawPages() {
    showStatus(loadingText, 30)
    const task = getDocument({
      url: url.href,
      cMapUrl: pdfAssets + 'cmaps/',
      standardFontDataUrl: pdfAssets + 'standard_fonts/',
      wasmUrl: pdfAssets + 'wasm/',
      iccUrl: pdfAssets + 'iccs/',
    })
    task.onProgress = ({ loaded, total }: { loaded: number; total: number }) => {
      if (!total) return
      const progress = Math.min(1, loaded / total)
      const percent = document.getElementById('bar') ? 30 + progress * 30 : progress * 100
      showStatus(`下载中 ${Math.round(percent)}%`, percent)
    }
    const pdf = await task.promise
    pageCount = pdf.numPages
    showStatus('正在渲染页面...', 60)
    let [width, height] = [0, 0]
    for (let number = 1; number <= pageCount; number++) {
      showStatus(`渲染第 ${number} / ${pageCount} 页`, 60 + (number / pageCount) * 35)
      const page = await pdf.getPage(number)
      const size = page.getViewport({ scale: 1 })
      const [maxWidth, maxHeight] = maxPageSize()
      const scale = Math.min(maxWidth / size.width, maxHeight / size.height)
      if (!width) [width, height] = [size.width * scale, size.height * scale]
      const viewport = page.getViewport({ scale: scale * (devicePixelRatio || 1) })
      const canvas = Object.assign(document.createElement('canvas'), { width: viewport.width, height: viewport.height })
      await page.render({ canvas, viewport }).promise
      addPage(await toImage(canvas))
    }
    showStatus('正在初始化翻书效果...', 95)
    book = createBook(width, height)
  }

  async function showPicture() {
    element('book').replaceChildren()
    pageCount = 1
    const picture = Object.assign(new Image(), { alt: 'PDF内容', src: url.href })
    addPage(picture)
    await picture.decode().catch(() => {
      if (!errorText) return
      element('failure').textContent = errorText
      element('error').hidden = false
    })
  }

  async function open() {
    if (!/^https?:$/.test(url.protocol)) return showPicture()
    GlobalWorkerOptions.workerPort = new PdfWorker()
    await drawPages().catch(showPicture)
    showStatus(doneText, 100)
    await new Promise((resolve) => setTimeout(resolve, overlayDelay))
  }
  element('first').onclick = () => book?.flip(0)
  element('previous').onclick = () => book?.flipPrev()
  element('next').onclick = () => book?.flipNext()
  element('last').onclick = () => book?.flip(pageCount - 1)
  element('again').onclick = () => location.reload()
  void open().then(() => {
    element('overlay').classList.add('gone')
    showPageNumber()
  })
}
