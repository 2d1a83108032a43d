import { poems } from '../poems'
import type { Solution } from '.'

const characters = (text: string) => text.replace(/[^\p{Script=Han}]/gu, '')
/** Shorter ones stand in many poems, and in other texts too. */
const LEAST = 4

/** What is asked about a poem that is named or quoted. */
export function solveVerse(text: string): Solution | undefined {
  const asked = characters(text)
  for (const poem of poems.find()) {
    const { name, author, dynasty, context, translationList, appreciate } = poem
    const parts = context.split(/[，。？！；、\n]+/).filter(Boolean)
    const at = parts.findIndex((part) => part.length >= LEAST && asked.includes(part))
    const isNamed = text.includes(`《${name}》`)
    if (at < 0 && !isNamed) continue
    const source = `出自${dynasty}${author}的《${name}》。`
    if (/作者|谁写|诗人|谁的诗/.test(text))
      return { answer: author, analysis: `《${name}》是${dynasty}${author}的作品。${appreciate}` }
    if (/朝代|哪个?朝/.test(text)) return { answer: dynasty, analysis: source }
    if (at >= 0 && /意思|翻译|含义|解释/.test(text)) {
      const sentence = translationList.find(({ context }) => context.includes(parts[at]))!
      return { answer: sentence.translation, analysis: `${sentence.context}${source}` }
    }
    if (at >= 0 && /[上前]一?句/.test(text)) {
      return { answer: parts[at - 1] ?? '这是第一句。', analysis: source + context.replace(/\n/g, '') }
    }
    // Whoever quotes some of it, with a gap or without, wants to know how it goes on.
    const last = parts.findLastIndex((part) => part.length >= LEAST && asked.includes(part))
    if (at >= 0 && parts[last + 1]) return { answer: parts[last + 1], analysis: source + context.replace(/\n/g, '') }
    return { answer: context, analysis: source + appreciate }
  }
}
