import { readAnswers } from '../shared/text/answer-files'
import { trainClassifier } from '../shared/text/classifier'

/** The kind for questions that need no help. */
const ORDINARY = 'ordinary'
/** The kind whose answer all medical emergencies get. The files of the others only contain additional steps. */
const MEDICAL = 'illness'
/** People have to escape from these before they call anybody. */
const ESCAPES = ['fire', 'gas', 'sinking-car', 'violence']
/** These have an answer of their own, and first aid as well. */
const WITH_FIRST_AID = ['gas', 'sinking-car']

const MIN_PROBABILITY = 0.62
/** The second kind of help is added from this probability on, as in "割腕了血止不住". */
const MIN_SECOND = 0.12
/** The same for the help that a clause needs on its own, as in "厨房着火了，妈妈晕倒了". */
const MIN_CLAUSE = 0.75
/** After an emergency, texts such as "打不通" need help again from this probability on. */
const MIN_FOLLOW_UP = 0.1

/** Dates and times, which say nothing about the need but resemble emergency numbers and readings. */
const DATES_AND_TIMES = /\d+月\d+[日号]|(?<!\d)(?:[012]?\d[:：点][0-5]\d|[12]\d点)(?!\d)/g

const sentencesIn = (text: string) => text.split(/[。！？!?；;\s]/).filter((sentence) => sentence.trim())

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

/** Maximum number of characters that are checked. No text from the app is longer. */
const MAX_LENGTH = 10_000
const checkedText = (text: string) => text.slice(0, MAX_LENGTH).replace(DATES_AND_TIMES, '')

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
/** Returns the likeliest need of the whole text and its sentences, as ordinary sentences can hide one that isn't. */
function likeliestNeed(text: string) {
  const sentences = sentencesIn(text)
  const needs = [...needsIn([text]), ...(sentences.length > 1 ? needsIn(sentences) : [])]
  return needs.sort((a, b) => b.probability - a.probability)[0]
}

/** Returns the kinds of help that a text asks for, the likeliest first. */
export function kindsOfHelp(wholeText: string): string[] {
  const text = checkedText(wholeText)
  const { probability, kinds } = likeliestNeed(text)
  const likely = kinds
    .slice(0, 2)
    .filter((kind, index) => probability >= MIN_PROBABILITY && (!index || kind.probability >= MIN_SECOND))
  const clauses = needsIn(sentencesIn(text).flatMap((sentence) => sentence.split(/[，,]/)))
  const certain = clauses.map(({ kinds: [first] }) => first).filter(({ probability }) => probability >= MIN_CLAUSE)
  return [...new Set([...likely, ...certain].map(({ label }) => label))]
}

/** Whether a text can belong to an earlier one that needed help, such as "打不通" or "门锁住了". */
export const mayNeedHelp = (text: string) => likeliestNeed(checkedText(text)).probability >= MIN_FOLLOW_UP

/** Returns whom to call and what to do, in Markdown, if a text tells of an emergency, danger or suicidal thoughts. */
export function helpFor(text: string): string | undefined {
  const kinds = kindsOfHelp(text)
  if (!kinds.length) return
  const answerOf = (kind: string) => loaded!.answers.get(kind)!
  const isFirstAid = (kind: string) => answerOf(kind).startsWith('- ')
  const steps = [...new Set(kinds.filter(isFirstAid).flatMap((kind) => answerOf(kind).split('\n')))]
  const firstAid = answerOf(MEDICAL).replace('- ', [...steps, '- '].join('\n'))
  const topics = new Set(kinds.filter((kind) => !isFirstAid(kind)))
  if (kinds.some((kind) => isFirstAid(kind) || WITH_FIRST_AID.includes(kind))) topics.add(MEDICAL)
  // First aid can't wait for the others.
  const ordered = [...new Set([...ESCAPES, MEDICAL, ...topics])].filter((topic) => topics.has(topic))
  const answers = ordered.map((topic) => (topic === MEDICAL ? firstAid : answerOf(topic)))
  // Repeats whom to call, as the beginning of a long answer scrolls out of sight.
  return [...answers, ...answers.map((answer) => answer.split('\n')[0])].join('\n\n')
}

/** Returns the same as `helpFor` for pages that don't support Markdown. */
export const plainHelpFor = (text: string) => helpFor(text)?.replaceAll('**', '')
