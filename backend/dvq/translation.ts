import { readFile } from 'node:fs/promises'
import type { Line } from '../shared/print'
import { table, type Row } from '../shared/store'
import { fileAt } from '../shared/uploads'
import { words } from './words'

/** What stands on signs, menus and notices. */
export const phrases = table<Row & { chinese: string; english: string }>('phrases_to_translate')

const bare = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]/gu, '')

/** All that is known in both languages: phrases, words and their sentences. */
function known(): [chinese: string, english: string][] {
  return [
    ...phrases.find().map(({ chinese, english }): [string, string] => [chinese, english]),
    ...words
      .find()
      .flatMap(({ word, common, exampleSentences }): [string, string][] => [
        [common.split(/[；（]/)[0], word],
        ...exampleSentences.map(({ sentence, translation }): [string, string] => [translation, sentence]),
      ]),
  ]
}

const HAN = /\p{Script=Han}/u
const escaped = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** Width and height stand in the file's own head. */
function sizeOf(file: Buffer): [width: number, height: number] {
  if (file[0] === 0x89) return [file.readUInt32BE(16), file.readUInt32BE(20)]
  for (let at = 2; at < file.length - 9; at += 2 + file.readUInt16BE(at + 2)) {
    const isFrame = file[at + 1] >= 0xc0 && file[at + 1] <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(file[at + 1])
    if (isFrame) return [file.readUInt16BE(at + 7), file.readUInt16BE(at + 5)]
  }
  return [0, 0]
}

/** The picture with each line that is known laid over in the other language; nothing when none is. */
export async function translated(address: string, lines: Line[], to: string): Promise<string> {
  const [from, into] = to === 'en' ? [0, 1] : [1, 0]
  const pairs = new Map(known().map((pair) => [bare(pair[from]), pair[into]]))
  const found = lines.flatMap((line) => {
    const text = HAN.test(line.text) === (to === 'en') && pairs.get(bare(line.text))
    return text ? { ...line, text } : []
  })
  if (!found.length) return ''
  const file = await readFile(fileAt(address))
  const [width, height] = sizeOf(file)
  const labels = found.map(({ text, left, top, right, bottom }) => {
    const [wide, high] = [right - left, bottom - top]
    const natural = [...text].reduce((sum, letter) => sum + (HAN.test(letter) ? 1 : 0.56), 0) * high
    // A longer text goes on to the right, and is set smaller where the picture ends.
    const size = high * Math.max(0.5, Math.min(1, (width - left - high) / natural))
    const room = Math.max(wide, (natural * size) / high)
    return `<rect x="${left - 4}" y="${top - 4}" width="${room + 8}" height="${high + 8}" rx="4" fill="#fffef2"/><text x="${left}" y="${top + high / 2}" font-size="${size}" dominant-baseline="central" font-family="system-ui, sans-serif" fill="#1f2430">${escaped(text)}</text>`
  })
  const type = file[0] === 0x89 ? 'png' : 'jpeg'
  const photo = `<image width="${width}" height="${height}" href="data:image/${type};base64,${file.toString('base64')}"/>`
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${photo}${labels.join('')}</svg>`
  return `data:image/svg+xml;base64,${Buffer.from(picture).toString('base64')}`
}
