import { EMERGENCY_NOTE } from 'records/emergencies'
import { miniApps } from 'records/mini-apps'
import { readAnswers } from '../../shared/text/answer-files'
import { trainClassifier } from '../../shared/text/classifier'

export interface Guide {
  /** The first example, which is suggested to users. */
  question: string
  answer: string
  isHealth: boolean
  examples: string[]
}

/** Name of the file with questions that no guide answers. */
const OTHER = 'other'

const files = new Map(
  readAnswers(import.meta.dirname).map(({ name, answer, examples }): [string, Guide] => [
    name,
    { question: examples[0], answer, isHealth: name.startsWith('health/'), examples },
  ]),
)
export const guides = [...files].filter(([name]) => name !== OTHER).map(([, guide]) => guide)

const MIN_PROBABILITY = 0.3
const miniAppNames = new RegExp(
  Object.values(miniApps)
    .map(({ name }) => name)
    .join('|'),
  'gi',
)
/** Replaces the names of mini-apps: with their Latin letters, any English text would be a question about planets. */
const withPlanets = (text: string) => text.replace(miniAppNames, '星球')
/** Trained at the first question, as this takes a while. */
let classify: ReturnType<typeof trainClassifier> | undefined

/** Returns the guides that probably answer a question, the likeliest first. */
export function guidesFor(question: string): Guide[] {
  classify ??= trainClassifier(
    [...files].flatMap(([name, { examples }]) => examples.map((text): [string, string] => [name, withPlanets(text)])),
  )
  const matching = (text: string) =>
    classify!(text)
      .filter(({ label, probability }) => label !== OTHER && probability >= MIN_PROBABILITY)
      .map(({ label }) => files.get(label)!)
  // In "Zuvira怎么退款", only the rest of the question says what it is about.
  const topic = question.replace(miniAppNames, '')
  const matches = matching(topic)
  return matches.length || topic === question ? matches : matching(withPlanets(question))
}

/** Ends answers about health, which can't name all exceptions. */
const MEDICINE_NOTE = '怀孕、哺乳、对药物过敏、有慢性病或者刚做完手术的人，用药前先问医生。'

/** Returns the guide that probably answers a question, or `undefined` if there is none. */
export function answerFromGuides(question: string, { onlyHealth = false } = {}): string | undefined {
  const guide = guidesFor(question).find(({ isHealth }) => isHealth || !onlyHealth)
  return guide?.isHealth ? [EMERGENCY_NOTE, guide.answer, MEDICINE_NOTE].join('\n\n') : guide?.answer
}
