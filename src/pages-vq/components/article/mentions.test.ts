/*
 * Checks how `Mentions` corrects a text and its list of ids after an edit, with one edit per case.
 */
import { expect, test } from 'vitest'
import { Mentions } from './mentions'

/**
 * Each `update` stands for typing "@", and each `add` for choosing a user. The mentions end up at
 * 2 with length 5 and at 8 with length 4, counting "@" and the space.
 */
function createMentions() {
  const mentions = new Mentions()
  mentions.update('问问@')
  mentions.add('4', '周师傅', '问问@周师傅 ')
  mentions.update('问问@周师傅 和@')
  mentions.add('12', '小满', '问问@周师傅 和@小满 ')
  return mentions
}

test.each([
  ['deleting the last character of a name removes the mention', '问问@周师傅 和@小满', '问问@周师傅 和', ['4']],
  [
    'deleting a character within a name removes it, too, and moves the other mention',
    '问问@周傅 和@小满 ',
    '问问和@小满 ',
    ['12'],
  ],
  ['deleting a part of both names removes both', '问问@周满 ', '问问', []],
  ['text in front only moves the mentions', '我去问问@周师傅 和@小满 ', '我去问问@周师傅 和@小满 ', ['4', '12']],
  ['characters typed into a name turn it into normal text', '问问@周大师傅 和@小满 ', '问问@周大师傅 和@小满 ', ['12']],
  ['sending the text removes all mentions', '', '', []],
])('%s', (_, text, expected, ids) => {
  const mentions = createMentions()
  expect(mentions.update(text)).toBe(expected)
  expect(mentions.ids).toEqual(ids)
})
