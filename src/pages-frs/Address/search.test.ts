/*
 * Tests that a search is kept in the history, which returns once the field is cleared.
 */
import { expect, test } from 'vitest'
import { openApp, screenText, tap, type } from '../../../test/app'

test('clearing a search shows the history, and an empty search does nothing', async () => {
  await openApp('/pages-frs/Address/shaixuan', { as: 7 })
  await tap('搜索')
  expect(screenText()).toContain('快去搜索吧')
  await type('搜索', '合伙人')
  await tap('搜索')
  expect(screenText()).toContain('合伙人股份怎么分')
  await tap('宣传')
  await type('搜索', '')
  expect(screenText()).toMatch(/历史搜索\s*合伙人/)
  // The field is empty here, so no results may appear.
  await tap('搜索')
  expect(screenText()).not.toContain('创业资讯')
})
