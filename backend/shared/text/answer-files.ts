import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

interface AnswerFile {
  /** Path in the folder, without ".txt". */
  name: string
  answer: string
  /** Questions or messages that get this answer. */
  examples: string[]
}
/** Reads the text files in a folder and its subfolders: an answer, a line with `---`, and one example per line. */
export const readAnswers = (folder: string): AnswerFile[] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.txt'))
    .sort()
    .map((file) => {
      const [answer, examples] = readFileSync(join(folder, file), 'utf8').split('---\n')
      return { name: file.replace('.txt', ''), answer: answer.trim(), examples: examples.trim().split('\n') }
    })
