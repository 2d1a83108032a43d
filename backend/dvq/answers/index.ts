import { table, type Row } from '../../shared/store'
import { solveSum } from './sums'
import { solveVerse } from './verses'
import { solveWord } from './vocabulary'

export interface Solution {
  answer: string
  analysis: string
}

/** Exercises as they are printed, with what they come to. */
export const exercises = table<Row & Solution & { question: string }>('exercises')
exercises.searchBy(({ question }) => [question])

const bare = (text: string) => text.normalize('NFKC').replace(/[^\p{L}\p{N}]/gu, '')
const numbersIn = (text: string) => (text.normalize('NFKC').match(/\d+(?:\.\d+)?/g) ?? []).join(' ')
/** "3." or "(3)" before an exercise. */
export const NUMBER = /^\s*[(（]?\d{1,2}(?:[)）、]|[.．](?=\D))\s*/

/** Two letters in a row, which a reader of print seldom gets wrong both. */
export function pairs(text: string): Set<string> {
  const letters = [...bare(text)]
  return new Set(letters.slice(1).map((letter, at) => letters[at] + letter))
}
/** From 0 to 1. */
function likeness(one: string, other: string): number {
  const [own, others] = [pairs(one), pairs(other)]
  const common = [...own].filter((pair) => others.has(pair)).length
  return (2 * common) / (own.size + others.size || 1)
}
const ALIKE = 0.72
const WEIGHED = 20

/** The same exercise; with other numbers it would be another one. */
function solveKnown(text: string): Solution | undefined {
  const [best] = exercises
    .holdingMost([...pairs(text)], WEIGHED)
    .map((exercise) => ({ exercise, score: likeness(text, exercise.question) }))
    .sort((one, other) => other.score - one.score)
  if (!best || best.score < ALIKE || numbersIn(text) !== numbersIn(best.exercise.question)) return
  const { answer, analysis } = best.exercise
  return { answer, analysis }
}

/** What is known here about a question, as it was typed or printed. */
export function solve(question: string): Solution | undefined {
  const text = question.replace(NUMBER, '').trim()
  return solveKnown(text) ?? solveVerse(text) ?? solveWord(text) ?? solveSum(text)
}
