/*
 * Checks how stickers change form: codes in a sent message, character pairs in a text field, parts
 * and previews on screen.
 */
import { expect, test } from 'vitest'
import { editStickers, partsOf, previewOf, toCodes, toCharacters } from './stickers'

const face = toCharacters('[lunet_3]')

// Columns are the typed text, the text before it and the result. Only a typed text shorter than
// the one before counts as a deletion.
test.each([
  ['a typed code becomes a sticker', '你好[lunet_3]', '你好[lunet_3', `你好${face}`],
  ['an unknown code stays text', '[lunet_20]', '[lunet_20', '[lunet_20]'],
  ['deleting half a sticker deletes it', `你好${face[0]}啊`, `你好${face}啊`, '你好啊'],
  ['text typed into a sticker moves behind it', `${face[0]}啊${face[1]}`, face, `${face}啊`],
  ['an incomplete code is deleted as a whole', '你好[lunet_', '你好[lunet_1', '你好'],
])('%s', (_, typed, before, text) => expect(editStickers(typed, before)).toBe(text))

test('a sent message contains codes, and is shown with words and stickers', () => {
  // trim also cuts the wide space of the last sticker, so toCodes has to accept a sticker without
  // it.
  const sent = toCodes(`看${face}看${toCharacters('[emoji3_7]')}`.trim())
  expect(sent).toBe('看[lunet_3]看[emoji3_7]')
  expect(partsOf(sent)).toMatchObject(['看', { code: '[lunet_3]' }, '看', { url: expect.stringContaining('(9).png') }])
  expect([previewOf(sent), previewOf('x', 1), previewOf('一二三四五六七八九十'.repeat(2) + '一')]).toEqual([
    '看【表情】看【表情】',
    '【图片】',
    '一二三四五六七八九十'.repeat(2) + '...',
  ])
})
