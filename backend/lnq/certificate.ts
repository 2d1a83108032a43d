/*
 * Draws a certificate as an SVG picture and returns it as a data URL, so no file has to be stored.
 * Text lines and corner ornaments come from small helpers that return markup, which one template
 * joins at fixed positions.
 */
import { dayText } from '../shared/time/times'

interface Certificate {
  number: string
  name: string
  from: number
  until: number
}

/**
 * Replaces in a single pass, so the ampersands that it adds aren't escaped again: `A&B` becomes
 * `A&#38;B`.
 */
const escapeXml = (text: string) => text.replace(/[<>&"]/g, (character) => `&#${character.charCodeAt(0)};`)
const dateOf = (ms: number) => dayText(ms).replace(/(\d+)-(\d+)-(\d+)/, '$1年$2月$3日')
const WIDTH = 750
/**
 * With the anchor in the middle, x = 375 centres a line whatever its length.
 */
const textLine = (text: string, y: number, size: number, colour: string, attributes = '') =>
  `<text x="${WIDTH / 2}" y="${y}" font-size="${size}" fill="${colour}" text-anchor="middle" ${attributes}>${text}</text>`

export function certificateOf({ number, name, from, until }: Certificate): string {
  const [gold, red, ink] = ['#c2924a', '#b8323c', '#5b4632']
  // Shrinks long names to fit the width: 14 characters get 560 / 14 = 40, while 4 would get 140
  // and are capped at 64. Spreading the name counts a character outside the basic plane once, not
  // twice.
  const size = Math.min(64, 560 / [...name].length)
  // One path serves all four corners, moved into place and turned in steps of 90 degrees.
  const corner = (x: number, y: number, angle: number) =>
    `<path transform="translate(${x} ${y}) rotate(${angle})" d="M0 90V26C0 12 12 0 26 0H90M0 60C26 60 60 26 60 0M18 18h20v20H18z" fill="none" stroke="${gold}" stroke-width="4"/>`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="1060" viewBox="0 0 ${WIDTH} 1060" font-family="'Noto Serif SC','Noto Serif CJK SC','Songti SC',STSong,serif">
<defs><linearGradient id="p" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fffdf7"/><stop offset="1" stop-color="#fbeeda"/></linearGradient></defs>
<rect width="${WIDTH}" height="1060" fill="url(#p)"/>
<rect x="34" y="34" width="682" height="992" fill="none" stroke="${gold}" stroke-width="3"/>
${corner(52, 52, 0)}${corner(698, 52, 90)}${corner(698, 1008, 180)}${corner(52, 1008, 270)}
<path d="M375 186c-14-34-66-30-66 10 0 34 40 52 66 76 26-24 66-42 66-76 0-40-52-44-66-10z" fill="${red}"/>
<path d="M150 226c60-46 110 40 159-8M441 218c49 48 99-38 159 8" fill="none" stroke="${red}" stroke-width="4" stroke-linecap="round"/>
${textLine('月老证书', 390, 76, red, 'font-weight="700" letter-spacing="14"')}
${textLine(escapeXml(name), 530, size, ink, 'font-weight="700"')}
<path d="M175 556H575" stroke="${gold}" stroke-width="2"/>
${textLine('经审核符合入驻条件，准予担任', 640, 32, ink)}${textLine('Lunetta月老', 694, 36, ink, 'font-weight="700"')}
${textLine('以诚相待，成人之美', 766, 28, gold, 'letter-spacing="6"')}
${textLine(`证书编号：${number}`, 872, 24, ink)}${textLine(`有效期：${dateOf(from)}至${dateOf(until)}`, 912, 24, ink)}
</svg>`
  // Without encoding, the `#` of the first colour would start the URL's fragment and cut the
  // picture off.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
