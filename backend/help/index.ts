import { readAnswers } from '../shared/text/answer-files'
import { trainClassifier } from '../shared/text/classifier'

/** The kind for questions that need no help. */
const ORDINARY = 'ordinary'
/** The kind whose answer all medical emergencies get. The files of the others only contain additional steps. */
const MEDICAL = 'illness'
/** People have to escape from these before they call anybody. */
const ESCAPES = ['fire', 'gas', 'sinking-car']
/** People have to escape from this, too. As a mere second guess, it delays no first aid. */
const VIOLENCE = 'violence'
/** These have an answer of their own, and first aid as well. */
const WITH_FIRST_AID = ['gas', 'sinking-car']

const MIN_PROBABILITY = 0.62
/** The second kind of help is added from this probability on, as in "割腕了血止不住". */
const MIN_SECOND = 0.12
/** The same for the help that a clause needs on its own, as in "厨房着火了，妈妈晕倒了". */
const MIN_CLAUSE = 0.75
/** After an emergency, texts such as "打不通" need help again from this probability on. */
const MIN_FOLLOW_UP = 0.08
/** After an emergency, a text gets the help for another one if it needs one answer with at least this probability. */
const MIN_CLEAR = 0.5
/** Matches cries that don't say what has happened. */
const CRY = /^(救命|救救我们?|快?来人|我?[出下]不[去来]|[啊呀哪了\s\p{P}])+$/u

/** Dates and times, which say nothing about the need but resemble emergency numbers and readings. */
const DATES_AND_TIMES = /\d+月\d+[日号]|(?<!\d)(?:[012]?\d[:：点][0-5]\d|[12]\d点)(?!\d)/g

const sentencesIn = (text: string) => text.split(/[。！？!?；;\s]/).filter((sentence) => sentence.trim())
const clausesIn = (text: string) => sentencesIn(text).flatMap((sentence) => sentence.split(/[，,]/))

function load() {
  const answers = new Map<string, string>()
  const examples: [kind: string, text: string][] = []
  for (const { name: kind, answer, examples: texts } of readAnswers(import.meta.dirname)) {
    answers.set(kind, answer)
    for (const text of texts) {
      examples.push([kind, text])
      // Sentences are checked on their own, too. Those of people in need can be ordinary.
      const sentences = sentencesIn(text)
      if (kind === ORDINARY && sentences.length > 1) for (const sentence of sentences) examples.push([kind, sentence])
    }
  }
  return { answers, classify: trainClassifier(examples) }
}
/** Loaded at the first question, as the training takes more than a second. */
let loaded: ReturnType<typeof load> | undefined

const answerOf = (kind: string) => loaded!.answers.get(kind)!
/** Whether the answer of this kind only contains steps for a medical emergency. */
const isFirstAid = (kind: string) => answerOf(kind).startsWith('- ')

/** Maximum number of characters that are checked, from the end: the newest messages come last. "ﷺ" counts as 18. */
const MAX_LENGTH = 10_000
const checkedText = (text: string) => text.normalize('NFKC').slice(-MAX_LENGTH).replace(DATES_AND_TIMES, '')

/** Maximum number of sentences or clauses that are checked on their own. */
const MAX_PARTS = 500
/** Joins neighbouring parts if there are too many. */
function limitParts(parts: string[]): string[] {
  if (parts.length <= MAX_PARTS) return parts
  const startOf = (index: number) => Math.floor((index * parts.length) / MAX_PARTS)
  return Array.from({ length: MAX_PARTS }, (_, index) => parts.slice(startOf(index), startOf(index + 1)).join(''))
}

function needsIn(parts: string[]) {
  const { classify } = (loaded ??= load())
  return limitParts(parts).map((part) => {
    const guesses = classify(part)
    const ordinary = guesses.find(({ label }) => label === ORDINARY)!
    return { probability: 1 - ordinary.probability, kinds: guesses.filter((guess) => guess !== ordinary) }
  })
}
/** Returns the needs of the whole text and of its sentences, as ordinary sentences can hide one that isn't. */
function needsOf(text: string) {
  const sentences = sentencesIn(text)
  return [...needsIn([text]), ...(sentences.length > 1 ? needsIn(sentences) : [])]
}
const likeliest = (needs: ReturnType<typeof needsIn>) => needs.toSorted((a, b) => b.probability - a.probability)[0]

/** Returns the kinds of help that a text asks for, the likeliest first. */
export function kindsOfHelp(wholeText: string): string[] {
  const text = checkedText(wholeText)
  const needs = needsOf(text)
  const [whole] = needs
  const { probability, kinds } = likeliest(needs)
  const likely = kinds
    .slice(0, 2)
    .filter((kind, index) => probability >= MIN_PROBABILITY && (!index || kind.probability >= MIN_SECOND))
  const clauses = needsIn(clausesIn(text))
  const certain = clauses.map(({ kinds: [first] }) => first).filter(({ probability }) => probability >= MIN_CLAUSE)
  const main = whole.probability >= MIN_PROBABILITY ? [whole.kinds[0]] : []
  const attacks = [...main, ...certain].filter(({ label }) => label === VIOLENCE)
  return [...new Set([...attacks, ...likely, ...certain].map(({ label }) => label))]
}

/** Whether a text clearly needs one answer, unlike "我被困住了", which can be about a fire or a lift. */
export function isClearNeed(wholeText: string): boolean {
  if (CRY.test(wholeText)) return false
  const text = checkedText(wholeText)
  return needsIn([text, ...clausesIn(text)]).some(({ kinds }) => {
    const probabilities = new Map<string, number>()
    for (const { label, probability } of kinds) {
      const answer = isFirstAid(label) ? MEDICAL : label
      probabilities.set(answer, (probabilities.get(answer) ?? 0) + probability)
    }
    return Math.max(...probabilities.values()) >= MIN_CLEAR
  })
}

/** Whether a text can belong to an earlier one that needed help, such as "打不通" or "门锁住了". */
export const mayNeedHelp = (text: string) => likeliest(needsOf(checkedText(text))).probability >= MIN_FOLLOW_UP

/** Returns whom to call and what to do, in Markdown, if a text tells of an emergency, danger or suicidal thoughts. */
export function helpFor(text: string): string | undefined {
  const kinds = kindsOfHelp(text)
  if (!kinds.length) return
  const steps = [...new Set(kinds.filter(isFirstAid).flatMap((kind) => answerOf(kind).split('\n')))]
  const firstAid = answerOf(MEDICAL).replace('- ', [...steps, '- '].join('\n'))
  const topics = new Set(kinds.filter((kind) => !isFirstAid(kind)))
  if (kinds.some((kind) => isFirstAid(kind) || WITH_FIRST_AID.includes(kind))) topics.add(MEDICAL)
  const escapes = kinds[0] === VIOLENCE ? [...ESCAPES, VIOLENCE] : ESCAPES
  // First aid can't wait for the others.
  const ordered = [...new Set([...escapes, MEDICAL, ...topics])].filter((topic) => topics.has(topic))
  const answers = ordered.map((topic) => (topic === MEDICAL ? firstAid : answerOf(topic)))
  // Repeats whom to call, as the beginning of a long answer scrolls out of sight.
  return [...answers, ...answers.map((answer) => answer.split('\n')[0])].join('\n\n')
}

/** Returns the same as `helpFor` for pages that don't support Markdown. */
export const plainHelpFor = (text: string) => helpFor(text)?.replaceAll('**', '')
