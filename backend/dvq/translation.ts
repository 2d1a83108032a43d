import { readFile } from 'node:fs/promises'
import type { Requester } from '../shared/request/queues'
import { recogniseText } from '../shared/text/print'
import { table, type Row } from '../shared/store'
import { filePathOf } from '../shared/request/uploads'
import { words } from './words'

export const phrases = table<Row & { chinese: string; english: string }>('phrases_to_translate')

const normalise = (text: string) =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]/gu, '')

function allTranslations(): [chinese: string, english: string][] {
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

/** Returns the picture with translations over the known lines, or an empty string if there are none. */
export async function translatePhoto(address: string, requester: Requester, to: string): Promise<string> {
  const [from, into] = to === 'en' ? [0, 1] : [1, 0]
  const pairs = new Map(allTranslations().map((pair) => [normalise(pair[from]), pair[into]]))
  const { lines, width, height } = await recogniseText(address, requester)
  const translatedLines = lines.flatMap((line) => {
    const text = HAN.test(line.text) === (to === 'en') && pairs.get(normalise(line.text))
    return text ? { ...line, text } : []
  })
  if (!translatedLines.length) return ''
  const file = await readFile(filePathOf(address))
  const labels = translatedLines.map(({ text, left, top, right, bottom }) => {
    const [wide, high] = [right - left, bottom - top]
    const naturalWidth = [...text].reduce((sum, letter) => sum + (HAN.test(letter) ? 1 : 0.56), 0) * high
    // Longer texts extend to the right, and get smaller at the edge of the picture.
    const size = high * Math.max(0.5, Math.min(1, (width - left - high) / naturalWidth))
    const labelWidth = Math.max(wide, (naturalWidth * size) / high)
    const margin = high / 8
    return `<rect x="${left - margin}" y="${top - margin}" width="${labelWidth + 2 * margin}" height="${high + 2 * margin}" rx="${margin}" fill="#fffef2"/><text x="${left}" y="${top + high / 2}" font-size="${size}" dominant-baseline="central" font-family="system-ui, sans-serif" fill="#1f2430">${escaped(text)}</text>`
  })
  const photo = `<image width="${width}" height="${height}" href="data:image/${address.split('.').at(-1)!.replace('jpg', 'jpeg')};base64,${file.toString('base64')}"/>`
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${photo}${labels.join('')}</svg>`
  return `data:image/svg+xml;base64,${Buffer.from(picture).toString('base64')}`
}
