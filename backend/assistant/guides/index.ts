import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { trainClassifier } from '../../shared/text/classifier'

export interface Guide {
  /** The first example, which is suggested to users. */
  question: string
  answer: string
  isHealth: boolean
  examples: string[]
}

/** Name of the file with questions that no guide answers. */
const OTHER = 'other.txt'

/** Reads the text files in this folder: an answer, a line with `---`, and one example per line. */
const files = new Map(
  readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.txt'))
    .sort()
    .map((file): [string, Guide] => {
      const [answer, texts] = readFileSync(join(import.meta.dirname, file), 'utf8').split('---\n')
      const examples = texts.trim().split('\n')
      return [file, { question: examples[0], answer: answer.trim(), isHealth: file.startsWith('health'), examples }]
    }),
)
export const guides = [...files].filter(([file]) => file !== OTHER).map(([, guide]) => guide)

const MIN_PROBABILITY = 0.25
/** Trained at the first question, as this takes a while. */
let classify: ReturnType<typeof trainClassifier> | undefined

/** Returns the guides that probably answer a question, the likeliest first. */
export function guidesFor(question: string): Guide[] {
  classify ??= trainClassifier(
    [...files].flatMap(([file, { examples }]) => examples.map((text): [string, string] => [file, text])),
  )
  return classify(question)
    .filter(({ label, probability }) => label !== OTHER && probability >= MIN_PROBABILITY)
    .map(({ label }) => files.get(label)!)
}
