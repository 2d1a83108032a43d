/*
 * Builds an invoice with a fixed layout as SVG text and returns it inside a URL, so no file has to
 * be stored. Small helpers make the text lines and horizontal rules, and the template places them
 * from the heading down to the note at the bottom. Words are escaped in `line`, but its `colour`
 * and `more` go in as they are and must come from this code.
 */
import { dayText } from '../shared/time/times'

interface InvoiceData {
  number: string
  title: string
  taxNumber: string
  item: string
  at: number
}

/**
 * Uses numeric references, so "&" becomes "&#38;". A title such as "A&B" would otherwise make the
 * SVG malformed.
 */
const escaped = (text: string) => text.replace(/[<>&"]/g, (character) => `&#${character.charCodeAt(0)};`)
const [WIDTH, HEIGHT] = [900, 600]
const [RED, INK] = ['#9c3b2e', '#2d3242']

/** Draws an invoice as an SVG picture and returns its data URL. */
export function invoicePicture({ number, title, taxNumber, item, at }: InvoiceData): string {
  const line = (words: string, x: number, y: number, colour = INK, more = '') =>
    `<text x="${x}" y="${y}" fill="${colour}" ${more}>${escaped(words)}</text>`
  // Shrinks long titles to stay on one line: up to 23 characters keep size 24, while 40 characters
  // get 560 / 40 = 14.
  const name = `font-size="${Math.min(24, 560 / [...title].length)}"`
  const rule = (y: number) => `<path d="M50 ${y}H850" stroke="${RED}" stroke-width="1.5"/>`
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}" font-size="22" font-family="'Noto Sans SC','Noto Sans CJK SC','PingFang SC',sans-serif">
<rect width="${WIDTH}" height="${HEIGHT}" fill="#fffdf9"/>
${line('电子发票（普通发票）', 450, 82, RED, 'font-size="38" text-anchor="middle" letter-spacing="3"')}
<path d="M250 102H650M250 109H650" stroke="${RED}" stroke-width="1.5"/>
${line(`发票号码：${number}`, 50, 152, INK, 'font-size="20"')}${line(`开票日期：${dayText(at)}`, 850, 152, INK, 'font-size="20" text-anchor="end"')}
<rect x="50" y="174" width="800" height="346" fill="none" stroke="${RED}" stroke-width="1.5"/>
${line('购买方', 72, 220, RED)}${line(title, 190, 220, INK, name)}
${line('税号', 72, 262, RED)}${line(taxNumber || '—', 190, 262)}
${rule(288)}${line('项目名称', 72, 328, RED)}${line('金额', 828, 328, RED, 'text-anchor="end"')}
${line(item, 72, 376)}${line('见付费凭证', 828, 376, INK, 'text-anchor="end"')}
${rule(426)}${line('销售方', 72, 480, RED)}${line('Novaru', 190, 480)}
<g transform="rotate(-8 730 476)" fill="none" stroke="#d2402f" stroke-width="3" opacity=".75"><ellipse cx="730" cy="476" rx="92" ry="58"/><text x="730" y="484" fill="#d2402f" stroke="none" text-anchor="middle">发票专用章</text></g>
${line('Novaru演示数据，不作为报销凭证', 450, 562, '#8b90a0', 'font-size="18" text-anchor="middle"')}
</svg>`
  // Without the encoding, the "#" of the first colour would start a URL fragment and cut the
  // picture off.
  return `data:image/svg+xml,${encodeURIComponent(picture)}`
}
