/*
 * Answers questions about a single English word: one of its grammatical forms, its Chinese
 * meaning, or the English word for a Chinese one. `solveWord` strips spaces and punctuation, then
 * tries `FORM`, `MEANING` and `ENGLISH` in turn. Once a pattern matches, a failed lookup ends in
 * `undefined` instead of trying the next pattern.
 */
import { words } from '../words'
import type { Solution } from '.'

type Word = NonNullable<ReturnType<typeof words.get>>
type Form = 'word1' | 'word2'

/**
 * Everything after the word is optional, so a bare "apple" also asks for its meaning.
 */
const MEANING =
  /^([a-z]+)(?:这个)?(?:单词|词)?(?:(?:的|是)?(?:中文|汉语)?(?:意思)?(?:是)?(?:什么)(?:意思)?|(?:用)?中文怎么说|翻译成中文)?$/
const ENGLISH =
  /^(.+?)(?:这个词)?(?:用英[语文]怎么(?:说|写)|的?英[语文](?:单词)?(?:是什么|怎么(?:说|写))|翻译成英[语文])$/
const FORM = /^([a-z]+)的?(过去式|过去分词|复数|比较级|最高级)(?:形式)?(?:是|是什么|怎么写)?$/
/** The field that contains each grammatical form, and the types of words that have this form. */
const forms: Record<string, { field: Form; type: RegExp }> = {
  过去式: { field: 'word1', type: /动词/ },
  过去分词: { field: 'word2', type: /动词/ },
  复数: { field: 'word1', type: /名词|复数/ },
  比较级: { field: 'word1', type: /形容词|比较/ },
  最高级: { field: 'word2', type: /形容词|比较/ },
}

function solution(word: Word, answer: string): Solution {
  const [{ sentence, translation }] = word.exampleSentences
  const allForms = [word.word, word.word1, word.word2].filter(Boolean).join(' → ')
  return { answer, analysis: `${allForms} [${word.usphone}] ${word.common}\n${sentence}\n${translation}` }
}

export function solveWord(text: string): Solution | undefined {
  const question = text.toLowerCase().replace(/[\s“”"'‘’？?。.,，：:]/g, '')
  const [, base, form] = FORM.exec(question) ?? []
  if (form) {
    const { field, type } = forms[form]
    // `word1` can hold a past tense, a plural or a comparative, so the type has to fit, too.
    const word = words.find({}).find((entry) => entry.word === base && entry[field] && type.test(entry.type))
    return word && solution(word, word[field])
  }
  const [, english] = MEANING.exec(question) ?? []
  if (english) {
    const word = words.find({}).find((entry) => entry.word === english)
    return word && solution(word, word.common)
  }
  const [, chinese] = ENGLISH.exec(question) ?? []
  // Compares whole parts: "跑（步）；奔跑" gives "跑", "步）" and "奔跑", so "奔" finds nothing.
  const word = chinese && words.find({}).find(({ common }) => common.split(/[；（]/).includes(chinese))
  return word ? solution(word, word.word) : undefined
}
