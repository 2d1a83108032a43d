import { PageFlip } from 'page-flip/dist/js/page-flip.module.js'
// The standard build of the library only supports the latest browsers.
import { getDocument, GlobalWorkerOptions } from 'pdfjs-dist/legacy/build/pdf.mjs'
import PdfWorker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'

interface Looks {
  /** Messages while loading and after it. */
  opening: string
  done?: string
  /** How long the overlay stays after loading, in ms. */
  pause: number
  onTurn?: (page: number) => void
  /** Message if the URL can't be shown, neither as a PDF nor as a picture. */
  failure?: string
}

const SAMPLE = '/seed/textbooks/poems.pdf'
const TURN = 400
const [MOST_WIDTH, MOST_HEIGHT] = [600, 500]
/** Converts a page to a compressed image. Keeping all canvases would need too much memory. */
async function pictureOf(canvas: HTMLCanvasElement): Promise<HTMLImageElement> {
  const packed = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  canvas.width = 0
  return Object.assign(new Image(), { src: URL.createObjectURL(packed!), decoding: 'async' })
}
const at = (id: string) => document.getElementById(id)!

/** Shows the PDF from the query parameter `url` as a book with turning pages. */
export function openBook({ opening, done = '', pause, onTurn, failure }: Looks) {
  // Tells the app that the page has loaded.
  document.body.dataset.runs = ''
  const address = new URL(new URLSearchParams(location.search).get('url') || SAMPLE, location.href)
  const parts = location.origin + (import.meta.env.DEV ? '/node_modules/pdfjs-dist/' : '/hybrid/html/web/pdf/')
  let [current, count] = [1, 1]
  let book: PageFlip | undefined

  const say = (text: string, percent?: number) => {
    at('status').textContent = text
    const bar = document.getElementById('bar')
    if (bar && percent !== undefined) bar.style.width = `${percent}%`
  }
  function showPlace() {
    at('place').textContent = `${current} / ${count}`
    for (const id of ['first', 'previous']) (at(id) as HTMLButtonElement).disabled = current <= 1
    for (const id of ['next', 'last']) (at(id) as HTMLButtonElement).disabled = current >= count
  }
  function addPage(content: HTMLElement) {
    const page = document.createElement('div')
    page.className = 'page'
    page.append(content)
    at('book').append(page)
  }
  function bind(width: number, height: number) {
    const pages = document.querySelectorAll<HTMLElement>('.page')
    const flip = new PageFlip(at('book'), {
      width,
      height,
      flippingTime: TURN,
      maxShadowOpacity: 0.4,
      swipeDistance: 10,
      usePortrait: true,
      mobileScrollSupport: false,
    })
    flip.loadFromHTML(pages)
    // Turn the page after a slow swipe, too.
    flip.getUI().swipeTimeout = Infinity
    flip.on('flip', ({ data }) => {
      current = data + 1
      showPlace()
      onTurn?.(current)
    })
    return flip
  }
  const frame = () => [Math.min(0.85 * innerWidth, MOST_WIDTH), Math.min(0.7 * innerHeight, MOST_HEIGHT)]

  async function draw() {
    say(opening, 30)
    const loading = getDocument({
      url: address.href,
      cMapUrl: parts + 'cmaps/',
      standardFontDataUrl: parts + 'standard_fonts/',
      wasmUrl: parts + 'wasm/',
      iccUrl: parts + 'iccs/',
    })
    loading.onProgress = ({ loaded, total }: { loaded: number; total: number }) => {
      if (!total) return
      const share = Math.min(1, loaded / total)
      const percent = document.getElementById('bar') ? 30 + share * 30 : share * 100
      say(`下载中 ${Math.round(percent)}%`, percent)
    }
    const pdf = await loading.promise
    count = pdf.numPages
    say('正在渲染页面...', 60)
    let [width, height] = [0, 0]
    for (let number = 1; number <= count; number++) {
      say(`渲染第 ${number} / ${count} 页`, 60 + (number / count) * 35)
      const page = await pdf.getPage(number)
      const size = page.getViewport({ scale: 1 })
      const [wide, high] = frame()
      const scale = Math.min(wide / size.width, high / size.height)
      if (!width) [width, height] = [size.width * scale, size.height * scale]
      const viewport = page.getViewport({ scale: scale * (devicePixelRatio || 1) })
      const canvas = Object.assign(document.createElement('canvas'), { width: viewport.width, height: viewport.height })
      await page.render({ canvas, viewport }).promise
      addPage(await pictureOf(canvas))
    }
    say('正在初始化翻书效果...', 95)
    book = bind(width, height)
  }

  /** Shows the picture at the URL as the only page. */
  async function showPicture() {
    at('book').replaceChildren()
    count = 1
    const picture = Object.assign(new Image(), { alt: 'PDF内容', src: address.href })
    addPage(picture)
    await picture.decode().catch(() => {
      if (!failure) return
      at('failure').textContent = failure
      at('error').hidden = false
    })
  }

  async function open() {
    // URLs with other protocols could run scripts, so don't load them as a PDF.
    if (!/^https?:$/.test(address.protocol)) return showPicture()
    GlobalWorkerOptions.workerPort = new PdfWorker()
    await draw().catch(showPicture)
    say(done, 100)
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
  at('first').onclick = () => book?.flip(0)
  at('previous').onclick = () => book?.flipPrev()
  at('next').onclick = () => book?.flipNext()
  at('last').onclick = () => book?.flip(count - 1)
  at('again').onclick = () => location.reload()
  void open().then(() => {
    at('overlay').classList.add('gone')
    showPlace()
  })
}
