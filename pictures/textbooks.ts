/*
 * Turns poems and lessons into small printable books. Both sources are first reduced to chapters,
 * which are wrapped in one HTML document with a cover, contents and back page. Chromium lays it
 * out, and the same loaded page serves for the overflow check, the PDF and the cover picture. A
 * chapter has to fit on a single page, which is why poems are filtered by length and why overlong
 * text stops the run.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium } from 'playwright-core'
import sharp from 'sharp'
import { parseThinkTanks } from '../backend/seed/learning/lessons'
import { parsePoems } from '../backend/seed/learning/poems'
import { books } from '../backend/seed/learning/textbooks'
import { chromiumPath } from '../scripts/browsers.mjs'
import { barCode } from './bar-code'
import { icon } from './shapes'

const POEMS = 30
/** Maximum length of the notes below a poem, in characters. */
const MAX_NOTE_LENGTH = 150
/** Lines per page in the table of contents. */
const LINES_PER_PAGE = 16
/**
 * The ampersand must be replaced first, or the one in "&lt;" would be escaped again. Quotes stay
 * as they are, so use this between tags and not in attributes.
 */
const escaped = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/**
 * Each section is exactly one printed page. The last one has no page break, which would otherwise
 * add an empty sheet. The --ink colour is set by bookHtml on the root element.
 */
const STYLE = `@page { size: 90mm 128mm; margin: 0 }
body { margin: 0; font: 10pt/1.6 'Noto Sans CJK SC'; color: #2a2f3a }
section { position: relative; box-sizing: border-box; width: 90mm; height: 128mm; padding: 7mm 8mm; overflow: hidden; break-after: page }
section:last-child { break-after: auto }
h1 { margin: 0 0 4mm; font-size: 20pt; line-height: 1.3 }
h2 { margin: 0; font-size: 15pt } h3 { margin: 2mm 0 0; font-size: 10.5pt; color: var(--ink) }
p { margin: 0 } small { color: #7b8292 } .verse { margin: 1mm 0 2mm; font: 13pt/1.6 'Noto Serif CJK SC'; text-align: center }
.cover { padding-top: 26mm; color: #fff; background: var(--ink) } .cover svg { position: absolute; right: 7mm; bottom: 9mm }
.back { background: var(--ink) } .back img { position: absolute; right: 8mm; bottom: 8mm; width: 38mm }
.contents p { display: flex; justify-content: space-between; font-size: 9.5pt; line-height: 1.62; border-bottom: 1px dotted #ccc }
footer { position: absolute; bottom: 2mm; left: 0; width: 100%; font-size: 8pt; color: #9aa0ae; text-align: center }`

interface Chapter {
  /**
   * Plain text, escaped when the contents are built.
   */
  title: string
  /**
   * Markup that is inserted as it stands.
   */
  html: string
}
function bookHtml(name: string, note: string, picture: string, ink: string, code: string, chapters: Chapter[]): string {
  // Cover and contents aren't counted in page numbers.
  const lines = chapters.map(({ title }, index) => `<p><span>${escaped(title)}</span><span>${index + 1}</span></p>`)
  // Thirty chapters give two pages of contents, with 16 and 14 lines.
  const contents = Array.from(
    { length: Math.ceil(lines.length / LINES_PER_PAGE) },
    (_, page) =>
      `<section class="contents"><h2>目录</h2>${lines.slice(page * LINES_PER_PAGE, (page + 1) * LINES_PER_PAGE).join('')}</section>`,
  )
  // One chapter is one section, so its index + 1 is both its page number and the number in the
  // contents.
  const pages = chapters.map(({ html }, index) => `<section>${html}<footer>${index + 1}</footer></section>`)
  // Embedded as a data URI, so the page needs no separate image file.
  const bars = `data:image/svg+xml;base64,${Buffer.from(barCode(code)).toString('base64')}`
  return `<!doctype html><html lang="zh-CN" style="--ink:${ink}"><style>${STYLE}</style>
    <section class="cover"><h1>${name}</h1><p>${note}</p>${icon(picture, 230, '#fff')}</section>
    ${contents.join('')}${pages.join('')}
    <section class="back"><img src="${bars}"></section></html>`
}

const poems = (): Chapter[] =>
  parsePoems()
    .filter(({ contextList, translationList, appreciate }) => {
      // Translation and appreciation share one limit. The filter runs before the slice, so poems
      // that are too long don't use up places in the book.
      const notes = translationList.map(({ translation }) => translation).join('') + appreciate
      return contextList.length <= 4 && notes.length < MAX_NOTE_LENGTH
    })
    .slice(0, POEMS)
    .map(({ name, dynasty, author, context, translationList, appreciate }) => ({
      title: `${name}　${author}`,
      html: `<h2>${name}</h2><small>${dynasty} · ${author}</small><p class="verse">${context.replace(/\n/g, '<br>')}</p>
        <h3>译文</h3><p>${translationList.map(({ translation }) => translation).join('')}</p><h3>赏析</h3><p>${appreciate}</p>`,
    }))

/**
 * The title must equal that of a think tank exactly, since a missing match throws when its units
 * are read. The book's name is passed in here, so renaming a book affects this lookup. The inner
 * titles shadow the parameter, first for the point and then for its slides.
 */
const lessons = (title: string): Chapter[] =>
  parseThinkTanks()
    .find((tank) => tank.title === title)!
    .units.flatMap(({ unit, points }) =>
      points.map(({ title, detail, slides }) => ({
        title: `第${unit}单元　${title}`,
        html: `<small>第${unit}单元</small><h2>${escaped(title)}</h2><p>${escaped(detail)}</p>${slides
          .map(
            ({ title, lines }) =>
              `<h3>${escaped(title)}</h3>${lines.map((line) => `<p>${escaped(line)}</p>`).join('')}`,
          )
          .join('')}`,
      })),
    )

/** Creates PDF textbooks, their covers and barcodes. Needs Chromium and the Noto CJK fonts. */
export async function drawTextbooks() {
  mkdirSync('public/seed/textbooks', { recursive: true })
  const browser = await chromium.launch({ executablePath: chromiumPath() })
  // 90 by 128 mm is about 340 by 484 CSS pixels, so the viewport matches one page.
  const page = await browser.newPage({ viewport: { width: 340, height: 484 } })
  for (const { file, name, code } of books) {
    const html =
      file === 'poems'
        ? bookHtml(name, '原文 · 译文 · 赏析', 'scroll', '#b4573f', code, poems())
        : bookHtml(name, '九课，从小数乘法到图形面积', 'abacus', '#3473bd', code, lessons(name))
    await page.setContent(html)
    // Sections hide their overflow, so text that is too long would be cut off silently in the PDF.
    // Comparing the heights finds it. The callback runs in the browser and can't use variables
    // from this module.
    const full = await page
      .locator('section')
      .evaluateAll((pages) =>
        pages
          .filter(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight)
          .map(({ textContent }) => textContent),
      )
    // Thrown before this book's files are written; books earlier in the loop are already on disk.
    if (full.length) throw new Error(`Text too long for one page: ${full.join('\n')}`)
    writeFileSync(
      `public/seed/textbooks/${file}.pdf`,
      await page.pdf({ preferCSSPageSize: true, printBackground: true }),
    )
    // Taken from the page that is still loaded, so this must come before the next book's
    // setContent.
    const cover = await page.locator('.cover').screenshot()
    await sharp(cover).resize(360).jpeg({ quality: 82, mozjpeg: true }).toFile(`public/seed/textbooks/${file}.jpg`)
    await sharp(Buffer.from(barCode(code)))
      .png({ palette: true })
      .toFile(`public/seed/textbooks/${file}-code.png`)
  }
  await browser.close()
}
