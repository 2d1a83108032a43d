import { expect, test } from 'vitest'
import { Mentions } from './mentions'

/** A text that mentions "周师傅" and "小满". */
function written() {
  const mentions = new Mentions()
  mentions.follow('问问@')
  mentions.add('4', '周师傅', '问问@周师傅 ')
  mentions.follow('问问@周师傅 和@')
  mentions.add('12', '小满', '问问@周师傅 和@小满 ')
  return mentions
}

test.each([
  ['a letter at the end of a name takes the name along', '问问@周师傅 和@小满', '问问@周师傅 和', ['4']],
  ['so does one in the middle; the other name moves', '问问@周傅 和@小满 ', '问问和@小满 ', ['12']],
  ['a cut through both names takes both', '问问@周满 ', '问问', []],
  ['text in front only moves them', '我去问问@周师傅 和@小满 ', '我去问问@周师傅 和@小满 ', ['4', '12']],
  ['letters typed into a name make it a plain word', '问问@周大师傅 和@小满 ', '问问@周大师傅 和@小满 ', ['12']],
  ['a sent text leaves nobody', '', '', []],
])('%s', (_, typed, left, ids) => {
  const mentions = written()
  expect(mentions.follow(typed)).toBe(left)
  expect(mentions.ids).toEqual(ids)
})
