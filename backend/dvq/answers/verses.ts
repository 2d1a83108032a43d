import { poems } from '../poems'
import type { Solution } from '.'

type Poem = NonNullable<ReturnType<typeof poems.get>>

/** Minimum length of a quotation, as shorter ones occur in many texts. */
const MIN_LENGTH = 4
/** Titles that several poems share, so they don't identify a poem. */
const SHARED_TITLES =
  /^(风|江南|江南春|相思|绝句|春日|梅花|墨梅|清明|元日|登高|望岳|村居|所见|杂诗|饮酒|出塞|从军行|塞下曲|凉州词|行路难|长歌行|渔歌子|浪淘沙|忆江南|虞美人|水调歌头|定风波|如梦令|长相思)$/
/** Collections of anonymous poems. They are stored instead of an author. */
const ANONYMOUS = /^(诗经|汉乐府|北朝民歌)$/
/** Text recognition returns various brackets for a blank. */
const BLANK = /[(（【[]\s*[)）】\]]|[(（〔《【〈〖[][\s()（）〔〕《》【】〈〉〖〗[\]]*(?![\s\p{L}\p{N}])|_{2,}|…+/gu

const sourceOf = ({ dynasty, author, name }: Poem) => `出自${dynasty}${author}的《${name}》。`
const versesOf = ({ context }: Poem) => context.split(/[，。？！；、\s]+/).filter(Boolean)
/** Returns the first candidate if all have the same answer. */
function unanimous<T>(candidates: T[], answerOf: (candidate: T) => string): T | undefined {
  return new Set(candidates.map(answerOf)).size === 1 ? candidates[0] : undefined
}

function fillIn(text: string): Solution | undefined {
  const quoted = text
    .replace(/^[^，。]*[:：]/, '')
    .replace(BLANK, '□')
    // Text recognition doesn't read the line in "床前明月光，______".
    .replace(/^[^□]*[，,]\s*$/, '$&□')
    .replace(/□+/g, '□')
    .replace(/[^\p{Script=Han}□]+/gu, '|')
    .replace(/^\|+|\|+$/g, '')
  if (!quoted.includes('□') || quoted.replace(/[□|]/g, '').length < MIN_LENGTH) return
  // Use one pattern per verse, as a single one for all would be slow.
  const patterns = quoted.split('|').map((verse) => new RegExp(`^${verse.replaceAll('□', '(.+)')}$`, 'u'))
  const candidates = poems.find().flatMap((poem) => {
    const verses = versesOf(poem)
    return verses.flatMap((_, start) => {
      const isQuoted = patterns.every((pattern, index) => pattern.test(verses[start + index] ?? ''))
      if (!isQuoted) return []
      return {
        poem,
        answer: patterns.flatMap((pattern, index) => pattern.exec(verses[start + index])!.slice(1)).join('；'),
      }
    })
  })
  const match = unanimous(candidates, ({ answer }) => answer)
  return match && { answer: match.answer, analysis: sourceOf(match.poem) + match.poem.context.replace(/\n/g, '') }
}

const NEXT = /^的?(?:下|后)(?:面)?一?句(?:诗)?(?:是|呢)?(?:什么|哪句|哪一句)?$/
const PREVIOUS = /^的?(?:上|前)(?:面)?一?句(?:诗)?(?:是|呢)?(?:什么|哪句|哪一句)?$/
const AUTHOR =
  /^(?:这首诗|这句诗|这首词|一诗|一词|一句)?的?(?:作者|诗人|词人)(?:是|叫)?(?:谁|什么名字)?$|^(?:这首诗|这句诗|这首词)?是?(?:谁|哪位诗人)(?:写|作)的(?:诗|词)?$/
const DYNASTY =
  /^(?:这首诗|这首词|一诗|一词)?(?:的作者)?(?:是|出自|写于)?(?:哪个?|什么)(?:朝代|朝)(?:的|写的)?(?:诗人?|词人?|作品)?$/
const SOURCE = /^(?:这句诗|一句)?(?:出自|选自)(?:哪首诗|哪首词|哪里|哪儿|哪一首诗)$/
const MEANING = /^(?:这句诗|一句)?的?(?:意思|含义|翻译)(?:是|是什么)?$|^(?:这句诗|一句)?(?:是|有)?什么意思$/

/** Whether a question begins with the poem's name. Names of one character are ordinary words, too. */
const isNamedFirst = ({ name }: Poem, question: string) =>
  name.length > 1 && !SHARED_TITLES.test(name) && question.startsWith(name)

/**
 * Answers a question about a poem that is named or quoted. Returns `undefined` unless the whole question is understood.
 */
export function solveVerse(text: string): Solution | undefined {
  const completed = fillIn(text)
  if (completed) return completed
  const names = [...text.matchAll(/《([^《》]+)》/g)].map(([, name]) => name.trim())
  if (names.length > 1) return
  const [name] = names
  const characters = text
    .replace(/《[^《》]*》/g, '')
    .replace(/[^\p{Script=Han}]/gu, '')
    .replace(/^(?:请问|古诗)+/, '')
  const candidates = poems.find().flatMap((poem) => {
    if (name && poem.name !== name) return []
    if (!name && isNamedFirst(poem, characters)) {
      const answer = answerAbout(poem, [], [], characters.slice(poem.name.length))
      if (answer) return { poem, answer }
    }
    const lines = versesOf(poem)
    const quoted = lines.flatMap((line, index) => (line.length >= MIN_LENGTH && characters.includes(line) ? index : []))
    const question = quoted.reduce((rest, index) => rest.replace(lines[index], ''), characters)
    const isKnown = quoted.length > 0 || (name && !SHARED_TITLES.test(name))
    const answer = isKnown && answerAbout(poem, lines, quoted, question.replace(/^(?:请问|古诗|诗句|中|里|的)+/, ''))
    return answer ? { poem, answer } : []
  })
  const match = unanimous(candidates, ({ answer }) => answer)
  return match && { answer: match.answer, analysis: sourceOf(match.poem) + match.poem.appreciate }
}

function answerAbout(poem: Poem, lines: string[], quoted: number[], question: string): string | undefined {
  if (AUTHOR.test(question)) return ANONYMOUS.test(poem.author) ? undefined : poem.author
  if (DYNASTY.test(question)) return poem.dynasty
  if (!quoted.length) return
  if (SOURCE.test(question)) return `《${poem.name}》`
  if (NEXT.test(question)) return lines[quoted.at(-1)! + 1]
  if (PREVIOUS.test(question)) return lines[quoted[0] - 1]
  if (!MEANING.test(question)) return
  const sentences = poem.translationList.filter(({ context }) => quoted.some((index) => context.includes(lines[index])))
  return sentences.length === 1 ? sentences[0].translation : undefined
}
