import { table, type Row } from '../../shared/store'
import { solveSum } from './sums'
import { solveVerse } from './verses'
import { solveWord } from './vocabulary'

export { solveSum }
export interface Solution {
  answer: string
  analysis: string
}

/** Known exercises with their answers. */
export const exercises = table<Row & Solution & { question: string }>('exercises')

/** Matches the number of an exercise: "3.", "3、" or "(3)". Doesn't match "3.5" or "(3)+5". */
const NUMBER = /^\s*(?:\d{1,2}\s*(?:[、)）]|[.．](?!\d))|[(（]\s*\d{1,2}\s*[)）](?!\s*[-+×÷−]))\s*/
const withoutNumber = (question: string) => question.replace(NUMBER, '').trim()

/** Characters that text recognition confuses. No two exercises differ only in these. */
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
/** Normalises a text for comparison: keeps letters, digits, operators and decimal points. */
const essence = (text: string) =>
  [...text.normalize('NFKC').replace(/(?!(?<=\d)\.(?=\d))[^\p{L}\p{N}+×÷<>%]/gu, '')]
    .map((sign) => alike.get(sign) ?? sign)
    .join('')

/** Returns the solution of a known exercise with the same text. Only differences that `essence` removes are ignored. */
function solveKnown(text: string): Solution | undefined {
  const asked = essence(text)
  const found = asked && exercises.find().find(({ question }) => essence(question) === asked)
  return found ? { answer: found.answer, analysis: found.analysis } : undefined
}

/** Answers a text question, or returns `undefined` unless the answer is certain. */
export function solveText(question: string): Solution | undefined {
  const text = withoutNumber(question)
  return solveKnown(text) ?? solveVerse(text) ?? solveWord(text)
}
/** Answers a typed question, including calculations. */
export const solve = (question: string) => solveText(question) ?? solveSum(withoutNumber(question))
