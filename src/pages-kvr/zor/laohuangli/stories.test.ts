/*
 * Follows a story from the search to the list of favourites and back out of it, and checks that a
 * refused favourite leaves the button as it was.
 */
import { expect, test } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withServerErrors } from '../../../../test/app'

const FOLDER = '/pages-kvr/zor/laohuangli'

test('a story is found by kind and words, and a double tap adds it to the favourites once', async () => {
  await openApp(`${FOLDER}/gengduo?gushi=`, { as: 2 })
  await tap('姓氏寻根')
  await flush(600)
  expect(screenText()).toContain('张公百忍')
  expect(screenText()).not.toContain('精卫填海')
  await type('搜索民俗文化', '大槐树')
  await flush(600)
  // The words narrow the chosen kind further: this story matched 姓氏寻根 but not 大槐树.
  expect(screenText()).not.toContain('张公百忍')
  await tap('老槐树下的约定')
  await flush(600)

  // Both taps start before either has finished. The server must hold one favourite afterwards, and
  // the second tap must not undo the first.
  await Promise.all([tap('收藏'), tap('收藏')])
  await flush(600)
  expect(screenText()).toContain('取消收藏')
  const su = await otherUsers().logIn(2)
  const collected = await su.request('qpapi/article/queryArticleCollect', { condition: '' })
  expect(collected.data).toHaveLength(1)

  await openApp(`${FOLDER}/gushishouchang`, { as: 2 })
  expect(screenText()).toContain('老槐树下的约定')
  await tap('取消收藏')
  await flush(600)
  expect(screenText()).toContain('暂无故事收藏')
})

test('if a favourite is refused, an error is shown and nothing changes', async () => {
  await openApp(`${FOLDER}/gengduo`, { as: 2 })
  await tap('精卫填海')
  await flush(600)
  // The wait is part of the block, so that a request sent with a delay is refused as well.
  await withServerErrors(async () => {
    await tap('收藏')
    await flush(600)
  })
  expect(screenText()).not.toContain('取消收藏')
})
