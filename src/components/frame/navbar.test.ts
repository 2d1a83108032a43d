/*
 * Checks where leaving a page leads when the stack holds nothing below it, and which title the
 * navigation bar shows.
 */
import { expect, test } from 'vitest'
import { currentPage, navigateBack, reLaunch } from '@/platform/navigation'
import { flush, openApp, screenText, tap } from '../../../test/app'
import { openComponent } from '../../../test/component'
import plainPage from './plain-page.vue'

test('a page of the business mini-app without one below leads back to its home page', async () => {
  await openApp('/pages-frs/message/message4', { as: 1 })
  // Both ways to leave a page: the back button, and `navigateBack` after saving a form.
  for (const leave of [() => tap('返回'), navigateBack]) {
    // The previous round ended on the home page, so each one starts over, with this page alone in
    // the stack.
    await reLaunch('/pages-frs/message/message4')
    await flush(400)
    await leave()
    await flush(400)
    expect(currentPage().route).toBe('/pages-frs/tabbar/index')
  }
})

test('a page has one navigation bar, with the title from the table of pages or its own', async () => {
  const options = { titleBar: { title: '支付', color: '#f4f4f4' } }
  await openComponent(plainPage, {}, options)
  // Comparing the whole text also catches a second bar, which would repeat the title.
  expect(screenText().trim()).toBe('支付')
  await openComponent(plainPage, { title: '打赏' }, options)
  expect(screenText().trim()).toBe('打赏')
})
