import { readFile } from 'node:fs/promises'
import type { PhotoTranslation } from 'contract/dvq/photos'
import { askLocalModel, MAX_TEXT } from '../assistant/local-model'
import type { Requester } from '../shared/request/queues'
import { recogniseText } from '../shared/text/print'
import { hasCertainNumbers, type RecognisedLine } from '../shared/text/recognised'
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

const numbersIn = (text: string) => text.match(/\d+(\.\d+)?/g)?.map(Number) ?? []

/**
 * Translates lines with a language model. Leaves out those whose numbers may have changed, as they can be the dose of a
 * medicine.
 */
async function translateLines(lines: RecognisedLine[], to: string, signal: AbortSignal) {
  const task = `把照片上的文字逐行翻译成${to === 'en' ? '英文' : '简体中文'}。每行译文前照抄原来的编号，一行对一行，不合并，不解释。数字都用阿拉伯数字，剂量和单位必须和原文一样。`
  let free = MAX_TEXT
  const numbered = lines
    .filter((line) => !line.isCutOff && hasCertainNumbers(line))
    .map((line, index) => ({ line, text: `${index + 1}. ${line.text}\n` }))
    .filter(({ text }) => (free -= text.length) >= 0)
  const answer = await askLocalModel(task, numbered.map(({ text }) => text).join(''), signal)
  const translations = new Map<RecognisedLine, string>()
  for (const [, number, text] of answer.matchAll(/^\s*(\d+)[.．、]\s*(.*\S)/gm)) {
    const line = numbered[Number(number) - 1]?.line
    const isTranslation = line && HAN.test(text) !== HAN.test(line.text)
    if (isTranslation && numbersIn(line.text).every((number) => numbersIn(text).includes(number)))
      translations.set(line, text)
  }
  return translations
}

const BY_MODEL = '由 AI 翻译，可能有错。关于用药，请问医生或药师。'
const BY_PHRASES = '这里只能翻译常用的词语和句子。'

/** Translates the text on a photo into English or Chinese. The picture has the translations over the lines. */
export async function translatePhoto(
  address: string,
  requester: Requester,
  { to, signal }: { to: string; signal: AbortSignal },
): Promise<PhotoTranslation> {
  const [from, into] = to === 'en' ? [0, 1] : [1, 0]
  const phrases = new Map(allTranslations().map((pair) => [normalise(pair[from]), pair[into]]))
  const { lines, width, height } = await recogniseText(address, requester)
  const foreign = lines.filter(({ text }) => /\p{L}/u.test(text) && HAN.test(text) === (to === 'en'))
  const phraseFor = ({ text }: RecognisedLine) => phrases.get(normalise(text))
  const byModel = await translateLines(
    foreign.filter((line) => !phraseFor(line)),
    to,
    signal,
  )
  const note = byModel.size ? BY_MODEL : BY_PHRASES
  const translatedLines = foreign.flatMap((line) => {
    const text = phraseFor(line) ?? byModel.get(line)
    return text ? { ...line, text } : []
  })
  if (!translatedLines.length) return { render_image: '', note }
  const file = await readFile(filePathOf(address))
  const labels = translatedLines.map(({ text, left, top, right, bottom, row }) => {
    const [wide, high] = [right - left, bottom - top]
    const naturalWidth = [...text].reduce((sum, letter) => sum + (HAN.test(letter) ? 1 : 0.56), 0) * high
    // Longer texts extend to the right, and get smaller if there is no more space.
    const next = lines.find((line) => line.row === row && line.left > left)
    const room = Math.max(wide, (next?.left ?? width) - left - high)
    const size = high * Math.min(1, room / naturalWidth)
    const labelWidth = Math.max(wide, (naturalWidth * size) / high)
    const margin = high / 8
    return `<rect x="${left - margin}" y="${top - margin}" width="${labelWidth + 2 * margin}" height="${high + 2 * margin}" rx="${margin}" fill="#fffef2"/><text x="${left}" y="${top + high / 2}" font-size="${size}" dominant-baseline="central" font-family="system-ui, sans-serif" fill="#1f2430">${escaped(text)}</text>`
  })
  const photo = `<image width="${width}" height="${height}" href="data:image/${address.split('.').at(-1)!.replace('jpg', 'jpeg')};base64,${file.toString('base64')}"/>`
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${photo}${labels.join('')}</svg>`
  return { render_image: `data:image/svg+xml;base64,${Buffer.from(picture).toString('base64')}`, note }
}
