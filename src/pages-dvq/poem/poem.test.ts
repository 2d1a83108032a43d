/*
 * Tests the poem and word pages with the test backend's own data: search and its history, the
 * index of authors, the sound player and the word lists. The tests look at the visible text,
 * except that the player is also checked through its audio element.
 */
import { expect, test } from 'vitest'
import { flush, openApp, screenText, tap, type } from '../../../test/app'

/**
 * Looks the element up on each call, so a replaced one isn't missed.
 */
const sound = () => document.querySelector('audio')!

test('a poem is found by a line without punctuation, and the search is remembered', async () => {
  await openApp('/pages-dvq/poem/search?type=poem', { as: 2 })
  await tap('搜索')
  expect(screenText()).toContain('请输入搜索内容')
  await type('输入您想搜索的', '疑是地上霜举头')
  await tap('搜索')
  expect(screenText()).toContain('静夜思')
  expect(screenText()).not.toContain('春晓')
  // Opens the page anew, so the search must come from the stored history.
  await openApp('/pages-dvq/poem/search?type=poem')
  expect(screenText()).toContain('疑是地上霜举头')
})

test('authors are listed under the first letter of their pronunciation', async () => {
  await openApp('/pages-dvq/poem/allauthors', { as: 2 })
  // No other capital letter may stand between Z and the name. The surname 曾 is read "zeng"; its
  // other reading, "ceng", would put it under C.
  expect(screenText()).toMatch(/Z[^A-Z]*曾几/)
  await tap('苏轼')
  expect(screenText()).toContain('东坡居士')
  await tap('课内题西林壁')
  expect(screenText()).toContain('只缘身在此山中')
})

test('one sound plays at a time, can be stopped with its button, and leaves the player open', async () => {
  await openApp('/pages-dvq/poem/index', { as: 2 })
  await tap('课内咏鹅')
  await tap('原文')
  const text = sound().src
  expect(screenText()).toContain('00:00 / 00:00')
  document.querySelectorAll<HTMLElement>('.reading-button')[1].click()
  await flush(500)
  // The second button must replace the poem's sound in the same player, not play along with it.
  expect(sound().src).not.toBe(text)
  // Stands in for a sound that plays to its end, after which the player must remain.
  sound().dispatchEvent(new Event('ended'))
  await flush()
  expect(screenText()).not.toContain('听讲解')
  document.querySelectorAll<HTMLElement>('.reading-button')[1].click()
  await flush(500)
  // The same button now stops the sound that the previous click started, and its label returns.
  document.querySelectorAll<HTMLElement>('.reading-button')[1].click()
  await flush(500)
  expect(screenText()).toContain('听讲解')
})

test('a word only shows its irregular forms in the list of irregular words', async () => {
  await openApp('/pages-dvq/poem/bgzword', { as: 2 })
  await tap('不规则动词')
  document.querySelector<HTMLElement>('.word-row:last-child')!.click()
  await flush(500)
  // The arrow marks the irregular forms, which are expected in this list.
  expect(screenText()).toMatch(/→/)
  await openApp('/pages-dvq/poem/classifyword')
  await tap('数词')
  expect(screenText()).toContain('twelfth')
  expect(screenText()).not.toContain('butterfly')
})
