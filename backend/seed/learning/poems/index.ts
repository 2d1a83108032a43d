/*
 * Parses the authors and poems from plain text and seeds both stores. The dynasty is written only
 * with the author and copied to each poem by the author's name, so the names must match exactly.
 * The remaining fields of a poem, such as its lines, recordings and cover, are derived from its
 * text while parsing.
 */
import type { PoemRecord } from 'contract/dvq/poems'
import { IN_CLASS } from 'records/dvq/poems'
import { authors, poems } from '../../../dvq/poems'
import { seed } from '../../../shared/store/seeds'
import { recordingUrl } from '../recordings'
import authorTexts from './authors'
import beforeTang from './before-tang'
import later from './later'
import song from './song'
import tang from './tang'

/** Names of pictures under /seed/, by topic of the poem. */
const pictureByTopic: Record<string, string> = {
  写景: 'nature-03',
  思乡: 'nature-05',
  送别: 'nature-09',
  边塞: 'nature-04',
  田园: 'nature-10',
  咏物: 'nature-08',
  童趣: 'nature-02',
  节日: 'nature-07',
  哲理: 'nature-01',
  爱国: 'nature-04',
  怀古: 'nature-05',
  抒怀: 'nature-01',
}
/** Titles of poems by picture. All other poems get the picture of their topic. */
const titlesByPicture: Record<string, string> = {
  'nature-04': '山行 登高 赠刘景文',
  'nature-08': '竹里馆',
  'nature-11': '观沧海',
  'nature-12': '江雪 塞下曲 别董大',
  'nature-13': '望庐山瀑布',
  'nature-14': '梅花 墨梅',
  'nature-15': '静夜思 水调歌头 枫桥夜泊 望洞庭 暮江吟 宿建德江 泊船瓜洲 西江月·夜行黄沙道中',
  'nature-16': '敕勒歌',
  'nature-17': '咏鹅 惠崇春江晚景',
  'nature-18': '春夜喜雨 清明 夜雨寄北 江南春 早春呈水部张十八员外 定风波',
  'family-10': '元日',
  'videos/06': '青玉案·元夕',
}
/**
 * A picture chosen by title wins over the one for the topic. Titles are compared whole, so 梅花 does
 * not match a longer title that contains it, and a title with a space could not be listed. A new
 * topic needs an entry in pictureByTopic, or the cover path has no valid name.
 */
const pictureFor = (name: string, contentType: string) =>
  Object.keys(titlesByPicture).find((picture) => titlesByPicture[picture].split(' ').includes(name)) ??
  pictureByTopic[contentType]
const backgrounds = ['nature-09', 'nature-02', 'nature-03', 'nature-01', 'nature-08', 'nature-04']

/**
 * Each line is "author dynasty portrait|intro". The portrait may be left out, which gives an empty
 * header. Backgrounds repeat in turn: with six of them, the seventh author gets the first again.
 */
export const parseAuthors = () =>
  authorTexts
    .trim()
    .split('\n')
    .map((line, index) => {
      const [authorFields, intro] = line.split('|')
      const [author, dynasty, portrait] = authorFields.split(' ')
      const header = portrait ? `/seed/poets/${portrait}.jpg` : ''
      return { author, dynasty, header, intro, outsideImg: `/seed/${backgrounds[index % backgrounds.length]}.jpg` }
    })

/** Splits a sentence into lines. */
const linesOf = (sentence: string, isSong: boolean) => {
  // The lookbehind keeps the punctuation with the part before it, and the lookahead prevents an
  // empty part after a mark at the end.
  const halves = sentence.split(/(?<=[，？！；])(?=.)/)
  // Lengths include the punctuation. 床前明月光，疑是地上霜。 has two halves of 6 and is split; 东临碣石，以观沧海。 has
  // halves of 5 and stays on one line.
  const isRegular = halves.length === 2 && halves[0].length === halves[1].length && halves[0].length > 5
  return isSong || isRegular ? halves : [sentence]
}

type Poem = Omit<PoemRecord, 'id'>
/** Parses the poems. Each has a heading, sentences with their translation, and an explanation. */
export function parsePoems(): Poem[] {
  const dynasties = Object.fromEntries(parseAuthors().map(({ author, dynasty }) => [author, dynasty]))
  // One blank line separates poems, so there must be none inside a poem.
  const texts = [tang, song, later, beforeTang].flatMap((text) => text.trim().split(/\n\n/))
  return texts.map((text) => {
    const [heading, ...rest] = text.split('\n')
    // A heading looks like 《title》author scope topic structure, with single spaces. If it does not
    // match, exec returns null and the destructuring throws, which stops the parsing of all poems.
    const [, name, author, classScope, contentType, structureType] = /^《(.+)》(\S+) (\S+) (\S+) (\S+)$/.exec(heading)!
    // pop removes the explanation from rest, so this must come before the remaining lines are read
    // as sentences.
    const appreciate = rest.pop()!.replace('赏析：', '')
    const translationList = rest.map((line) => {
      // The separator is the full-width ｜, not the "|" used for the authors.
      const [context, translation] = line.split('｜')
      return { context, translation }
    })
    // A structure type containing 词 or 曲 is split at each inner mark, whatever the lengths. The
    // translations stay per sentence, so lines and translationList can differ in length.
    const lines = translationList.flatMap(({ context }) => linesOf(context, /[词曲]/.test(structureType)))
    const dynasty = dynasties[author]
    // Used for both audio and appreciateAudio, so the two are the same recording.
    const appreciateAudio = recordingUrl(appreciate, 'cmn')
    return {
      name,
      dynasty,
      author,
      classScope: classScope as typeof IN_CLASS,
      contentType,
      structureType,
      context: lines.join('\n'),
      contextList: lines.map((context) => ({ context })),
      translationList,
      appreciate,
      audio: appreciateAudio,
      contextAudio: recordingUrl(`${name}。${dynasty}，${author}。${lines.join('')}`, 'cmn'),
      translationAudio: recordingUrl(translationList.map(({ translation }) => translation).join(''), 'cmn'),
      appreciateAudio,
      cover: `/seed/${pictureFor(name, contentType)}.jpg`,
    }
  })
}

seed(() => {
  // The dynasty is left out here; it is stored with the poems.
  for (const { author, header, intro, outsideImg } of parseAuthors()) authors.add({ author, header, intro, outsideImg })
  for (const poem of parsePoems()) poems.add(poem)
})
