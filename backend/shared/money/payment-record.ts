/*
 * Builds a payment statement as an SVG string, without a drawing library. The payments arrive
 * newest first, the latest ones become text rows, and a shared vertical position moves down as
 * each row is added. The picture's height is known only at the end, so the outer svg element is
 * put together last.
 */
import type { Area } from 'records/mini-apps'
import { dayText } from '../time/times'
import { yuan } from './ledger'
import { paymentsOf } from './orders'

const MAX_ROWS = 100
const [WIDTH, MARGIN, ROW_HEIGHT] = [900, 30, 60]
const [INK, GREY] = ['#2d3242', '#6b7080']

/**
 * Subjects go into the markup, where a raw & or < would break the SVG; & becomes &#38;.
 */
const escaped = (text: string) => text.replace(/[<>&"]/g, (character) => `&#${character.charCodeAt(0)};`)
/**
 * Spreading counts whole code points, so no surrogate pair is cut; 19 characters become 17 plus
 * the ellipsis.
 */
const shortened = (text: string) => ([...text].length > 18 ? `${[...text].slice(0, 17).join('')}…` : text)

/** Draws a user's payments in a mini-app until a time as an SVG picture, and returns its data URL. */
export function paymentRecord(area: Area, personId: string, until: number): string {
  const payments = paymentsOf(area, personId, until)
  const rows = payments.slice(0, MAX_ROWS)
  // Sums the drawn rows only, so the total matches them even when older payments are cut off.
  const total = yuan(rows.reduce((sum, { cents }) => sum + cents, 0))
  let y = 90
  // Reads y at the moment of the call, so each line has to be built before next() moves on.
  const line = (left: string, right = '', style = `fill="${INK}"`) =>
    `<text x="${MARGIN}" y="${y}" ${style}>${escaped(left)}</text>` +
    `<text x="${WIDTH - MARGIN}" y="${y}" text-anchor="end" ${style}>${escaped(right)}</text>`
  const next = (height = ROW_HEIGHT) => void (y += height)

  const lines = [line('付款记录', '不是税务发票', `fill="${INK}" font-size="40"`)]
  next()
  const period = payments.length > MAX_ROWS ? `截至${dayText(until)}的最近${MAX_ROWS}笔` : `截至${dayText(until)}`
  lines.push(line(period, '不含充值和退款', `fill="${GREY}"`))
  next(ROW_HEIGHT * 1.5)
  for (const { subject, cents, paidAt } of rows) {
    lines.push(line(`${dayText(paidAt)}  ${shortened(subject)}`, `¥${yuan(cents)}`))
    next()
  }
  if (!rows.length) {
    lines.push(line('没有付款', '', `fill="${GREY}"`))
    next()
  }
  lines.push(`<path d="M${MARGIN} ${y - 36}H${WIDTH - MARGIN}" stroke="${GREY}"/>`)
  next(ROW_HEIGHT / 4)
  lines.push(line('合计', `¥${total}`, `fill="${INK}" font-weight="bold"`))

  // Without payments, y runs 90, 150, 240, 300, 315, which gives a height of 345.
  const height = y + MARGIN
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${height}" viewBox="0 0 ${WIDTH} ${height}" font-size="30" font-family="'Noto Sans SC','Noto Sans CJK SC','PingFang SC',sans-serif"><rect width="${WIDTH}" height="${height}" fill="#fff"/>${lines.join('')}</svg>`
  // Encoding is needed because the # of the colours would otherwise start a URL fragment.
  return `data:image/svg+xml,${encodeURIComponent(picture)}`
}
