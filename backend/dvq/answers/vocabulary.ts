import { words } from '../words'
import type { Solution } from '.'

/** What a word means, how it is said in English, or how it is changed. */
export function solveWord(text: string): Solution | undefined {
  const isAlone = /^[\s\d.]*[a-z]+[\s?？。.]*$/i.test(text)
  const asksEnglish = /英语怎么|用英语|英文/.test(text)
  const form = /过去式|复数|比较级/.test(text) ? 'word1' : /过去分词|最高级/.test(text) ? 'word2' : undefined
  if (!isAlone && !asksEnglish && !form && !/意思|中文|翻译|什么词/.test(text)) return
  const named = new Set(text.toLowerCase().match(/[a-z]+/g))
  const all = words.find()
  const isMeant = ({ common }: (typeof all)[number]) =>
    common.split(/[；（]/).some((meaning) => meaning.length > 1 && text.includes(meaning))
  // An irregular word stands under its class, too; asked for a form, only that one tells it.
  const found = all.find((word) => (named.has(word.word) || (asksEnglish && isMeant(word))) && (!form || word[form]))
  if (!found) return
  const { word, word1, word2, usphone, common, exampleSentences } = found
  const [{ sentence, translation }] = exampleSentences
  const forms = [word, word1, word2].filter(Boolean).join(' → ')
  return {
    answer: form ? found[form] : asksEnglish ? word : common,
    analysis: `${forms} [${usphone}] ${common}\n${sentence}\n${translation}`,
  }
}
