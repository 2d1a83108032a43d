/*
 * Checks the parsed poems and words and the recordings on disk, because the parsers split by
 * position and let a missing field through as undefined or empty. Most checks pass the poem or
 * word as the message, so a failure names the entry to correct.
 */
import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import { parseWords } from './english'
import { parseAuthors, parsePoems } from './poems'
import { recordings } from './recordings'

/**
 * Both lists are parsed once while the module loads, so a poem heading that does not match its
 * pattern fails the whole file instead of one test.
 */
const poems = parsePoems()
const words = parseWords()

test('each poem has an author with a biography, translations of all sentences, and only Chinese characters', () => {
  const authorNames = new Set(parseAuthors().map(({ author }) => author))
  for (const { name, author, context, translationList, appreciate } of poems) {
    expect(authorNames, name).toContain(author)
    // Also catches a line without "｜", whose translation is undefined.
    for (const { translation } of translationList) expect(translation, name).toMatch(/[。？！]$/)
    // The u flag is required for \p{Script=Han}. The line break is allowed because parsePoems
    // joins the lines with it; spaces, digits and Latin letters fail.
    expect(context, name).toMatch(/^[\p{Script=Han}，。？！；、\n]+$/u)
    expect(appreciate.length, name).toBeGreaterThan(30)
  }
})

test('each word has both pronunciations and a translated example', () => {
  for (const { word, ukphone, usphone, common, exampleSentences } of words) {
    // interprets is left out because many lines keep it empty.
    expect([ukphone, usphone, common].every(Boolean), word).toBe(true)
    expect(
      exampleSentences.every(({ sentence, translation }) => sentence && translation),
      word,
    ).toBe(true)
    // Needed besides the check above, since every returns true for an empty list.
    expect(exampleSentences.length, word).toBeGreaterThan(0)
  }
})

test('all audio files exist', () => {
  // Comparing the filtered list with [] makes a failure print the missing paths. The path is
  // relative, so the tests must run from the directory that contains public.
  expect([...recordings.keys()].filter((address) => !existsSync('public' + address))).toEqual([])
})
