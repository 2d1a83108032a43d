/*
 * Opens two dialogs in a row from one focused button and follows the focus and the page's
 * `aria-hidden` state through both.
 */
import { expect, test } from 'vitest'
import { actionSheet, confirm } from './dialogs'
import { flush, openApp, tap } from '../../test/app'

const focused = () => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent?.trim()

test('a dialog keeps the focus and hides the rest from screen readers; the focus returns afterwards, also from a second dialog', async () => {
  await openApp('/pages/seting/set', { as: 1 })
  const page = document.querySelector('main')!
  const row = [...page.querySelectorAll<HTMLElement>('[role=button]')].find(({ textContent }) =>
    textContent.includes('清理缓存'),
  )!
  row.focus()
  void actionSheet(['删除']).then(() => confirm({ text: '确定删除吗？' }))
  await flush(500)
  expect(focused()).toBe('请选择')
  expect(page.closest('[aria-hidden=true]')).toBeTruthy()
  await tap('删除')
  // The name joins the dialog's header, here the default title, and its message with a space.
  expect(focused()).toBe('提示 确定删除吗？')
  expect(page.closest('[aria-hidden=true]')).toBeTruthy()
  await tap('取消')
  // If a dialog's recorded origin lies in a sheet that has closed, `restoreFocus` goes on to that
  // sheet's own origin, which leads back to the row.
  expect(document.activeElement).toBe(row)
  expect(page.closest('[aria-hidden=true]')).toBeNull()
})
