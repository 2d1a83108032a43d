import { table, type Row } from '../../shared/store'
import { solveSum } from './sums'
import { solveVerse } from './verses'
import { solveWord } from './vocabulary'

export { solveSum }
export interface Solution {
  answer: string
  analysis: string
}

export const exercises = table<Row & Solution & { question: string }>('exercises')

/** Matches the number of an exercise: "3.", "3、", "(3)" or "③". Doesn't match "3.5". */
const NUMBER = /^\s*(?:[①-⑳]|\d{1,2}\s*(?:[、)）]|[.．](?!\d))|[(（]\s*\d{1,2}\s*[)）])\s*/
const withoutNumber = (question: string) => question.replace(NUMBER, '').trim()

/** Characters that text recognition confuses. */
const CONFUSABLE = [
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
const firstConfusable = new Map(
  CONFUSABLE.flatMap((characters) => [...characters].map((character) => [character, characters[0]])),
)
/** Normalises a text for comparison: removes spaces and most symbols, and unifies confusable characters. */
const normalise = (text: string) =>
  [...text.normalize('NFKC').replace(/(?!(?<=\d)\.(?=\d))[^\p{L}\p{N}+×÷<>%]/gu, '')]
    .map((character) => firstConfusable.get(character) ?? character)
    .join('')

function solveKnown(text: string): Solution | undefined {
  const normalised = normalise(text)
  const exercise = normalised && exercises.find().find(({ question }) => normalise(question) === normalised)
  return exercise ? { answer: exercise.answer, analysis: exercise.analysis } : undefined
}

/** Answers questions about known exercises, poems and words. Returns `undefined` unless the answer is certain. */
export function solveText(question: string): Solution | undefined {
  const text = withoutNumber(question)
  return solveKnown(text) ?? solveVerse(text) ?? solveWord(text)
}
export const solve = (question: string) => solveText(question) ?? solveSum(withoutNumber(question))
