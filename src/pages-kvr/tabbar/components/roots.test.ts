/*
 * Checks two parts of the start tab: a favourite set on a story's page must show in the list
 * beneath it, and the surname search must find its entry.
 */
import { expect, test } from 'vitest'
import { back, flush, openApp, screenText, tap, type } from '../../../../test/app'

const open = async (as?: number) => {
  await openApp('/pages-kvr/tabbar/index', { as })
  await flush(1000)
}

test('adding a story to the favourites updates the list that has opened it', async () => {
  await open(2)
  expect(screenText()).toMatch(/冬至|廿四节气/)
  const stars = () => document.querySelectorAll('.home article img[src*="chengg"]').length
  expect(stars()).toBe(0)
  await tap('精卫填海')
  await flush(600)
  await tap('收藏')
  await back()
  await flush(600)
  expect(stars()).toBe(1)
})

test('members can search a surname in its written form', async () => {
  await open(2)
  await tap('寻根')
  await flush(600)
  // The space at the end makes this a different search term, which isn't found.
  await type('输入姓氏', '张 ')
  await tap('搜索')
  expect(screenText()).toContain('没有收录该姓氏')
  await type('输入姓氏', '张')
  await tap('搜索')
  await flush(600)
  expect(screenText()).toContain('“张”氏起源')
})
