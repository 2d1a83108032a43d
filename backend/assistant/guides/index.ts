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

const MIN_PROBABILITY = 0.25
/** Trained at the first question, as this takes a while. */
let classify: ReturnType<typeof trainClassifier> | undefined

/** Returns the guides that probably answer a question, the likeliest first. */
export function guidesFor(question: string): Guide[] {
  classify ??= trainClassifier(
    [...files].flatMap(([name, { examples }]) => examples.map((text): [string, string] => [name, text])),
  )
  return classify(question)
    .filter(({ label, probability }) => label !== OTHER && probability >= MIN_PROBABILITY)
    .map(({ label }) => files.get(label)!)
}
