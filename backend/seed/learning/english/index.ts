/*
 * Turns line-based word lists into records and fills the stores for words, irregular types,
 * grammar sections and readings. Parsing is kept apart from seeding, so the tests can call
 * parseWords without reading a store. The list of irregular words is read twice: once for the
 * words and once for its headings, so the type and group on a word equal the names in
 * irregularTypes character for character.
 */
import { irregularTypes, readings, sections, words } from '../../../dvq/words'
import { seed } from '../../../shared/store/seeds'
import { recordingUrl } from '../recordings'
import classes from './classes'
import { grammar } from './grammar'
import irregular from './irregular'
import { readings as seededReadings } from './readings'

/**
 * Derived from the store's add method, so a change to the record it accepts shows up as a type
 * error in the parser.
 */
type SeededWord = Parameters<typeof words.add>[0]

/**
 * Fields count by position. The line for man gives word "man", word1 "men", an empty word2, and
 * "man, men" as the text for both recordings.
 */
function parseWord(line: string) {
  // Everything after the fifth field is an example, so an unused interprets field still needs its
  // empty place ("||"). Without it the example would slide into interprets.
  const [forms, ukphone, usphone, common, interprets, ...sentences] = line.split('|')
  const [word, word1 = '', word2 = ''] = forms.split('>')
  // Empty forms are dropped before joining, so a word with one form gets no trailing commas.
  const allForms = [word, word1, word2].filter(Boolean).join(', ')
  return {
    word,
    word1,
    word2,
    ukphone,
    usphone,
    ukspeech: recordingUrl(allForms, 'en-gb'),
    usspeech: recordingUrl(allForms, 'en-us'),
    common,
    interprets,
    exampleSentences: sentences.map((pair) => {
      // A second "=" would cut the translation short, because only the first two parts are kept.
      const [sentence, translation] = pair.split('=')
      return { sentence, sentenceAudio: recordingUrl(sentence, 'en-us'), translation }
    }),
  }
}

/** Parses the lists of words. "#" starts a type of words, "##" a group. */
export function parseWords(): SeededWord[] {
  // Both values carry over from line to line: a word belongs to the last headings above it.
  let [type, group] = ['', '']
  // The lists are joined without a separator. This works because the irregular list begins with a
  // line break, which keeps its first heading on a line of its own.
  return (classes + irregular).split('\n').flatMap((line) => {
    // A new type also clears the group, so words placed before its first "##" do not inherit the
    // group of the previous type.
    if (line.startsWith('## ')) group = line.slice(3)
    else if (line.startsWith('# ')) [type, group] = [line.slice(2), '']
    // Headings and blank lines have no "|" and become empty arrays, which flatMap removes.
    return line.includes('|') ? { ...parseWord(line), type, group } : []
  })
}

seed(() => {
  for (const word of parseWords()) words.add(word)
  // The pattern needs a space right after the first "#", so "##" lines do not split. slice(1)
  // drops the text before the first heading.
  for (const typeText of irregular.split(/^# /m).slice(1)) {
    // Collects the groups of this type alone: 不规则动词 gets four children, 不规则比较级 one.
    const children = [...typeText.matchAll(/^## (.+)$/gm)].map(([, name]) => ({ name }))
    irregularTypes.add({ name: typeText.split('\n')[0], children })
  }
  for (const section of grammar) sections.add(section)
  for (const { title, english, words } of seededReadings) {
    // The separator includes its spaces, so a slash without spaces stays inside an entry.
    const vocabulary = words.split(' / ').map((word) => `<li>${word}</li>`)
    readings.add({
      title,
      context: `${english.map((text) => `<p>${text}</p>`).join('')}<h3>词语</h3><ul>${vocabulary.join('')}</ul>`,
    })
  }
})
