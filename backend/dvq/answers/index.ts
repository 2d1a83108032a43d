import { table, type Row } from '../../shared/store'
import { solveSum } from './sums'
import { solveVerse } from './verses'
import { solveWord } from './vocabulary'

export { solveSum }
export interface Solution {
  answer: string
  analysis: string
}

/** Exercises as they are printed, with what they come to. */
export const exercises = table<Row & Solution & { question: string }>('exercises')

/** "3.", "3、" or "(3)" before an exercise; "3.5" is a decimal, and "(3)+5" a sum. */
const NUMBER = /^\s*(?:\d{1,2}\s*(?:[、)）]|[.．](?!\d))|[(（]\s*\d{1,2}\s*[)）](?!\s*[-+×÷−]))\s*/
const withoutNumber = (question: string) => question.replace(NUMBER, '').trim()

/** Signs that readers of print take for one another; no two exercises differ by them alone. */
const ALIKE = [
  '己已巳',
  '末未',
  '0oO〇○',
  '1lI|',
  '天夭',
  '人入',
  '土士',
  '日曰',
  '干千',
  '戊戌戍',
  '拔拨',
  '析折',
  '兔免',
]
const alike = new Map(ALIKE.flatMap((signs) => [...signs].map((sign) => [sign, signs[0]])))
/** Signs of sums count, and so does a decimal point; other marks and blanks don't. */
const essence = (text: string) =>
  [...text.normalize('NFKC').replace(/(?!(?<=\d)\.(?=\d))[^\p{L}\p{N}+×÷<>%]/gu, '')]
    .map((sign) => alike.get(sign) ?? sign)
    .join('')

/** An exercise answers only itself. */
function solveKnown(text: string): Solution | undefined {
  const asked = essence(text)
  const found = asked && exercises.find().find(({ question }) => essence(question) === asked)
  return found ? { answer: found.answer, analysis: found.analysis } : undefined
}

/** What is known here for certain about a question in words. */
export function solveText(question: string): Solution | undefined {
  const text = withoutNumber(question)
  return solveKnown(text) ?? solveVerse(text) ?? solveWord(text)
}
/** The same, and sums, as they are typed. */
export const solve = (question: string) => solveText(question) ?? solveSum(withoutNumber(question))
