/*
 * Taps titles as one user, where an earned one swaps the badge picture and a locked one leaves it
 * and names the missing friends, then opens the page as another.
 */
import { expect, test } from 'vitest'
import { openApp, screenText, tap } from '../../../test/app'

test('an earned title shows its picture, others the number of missing friends', async () => {
  await openApp('/pages-kvr/jisi/gongde', { as: 1 })
  const picture = () => document.querySelector<HTMLImageElement>('.badge')!.alt
  expect(picture()).toBe('孝道传家')
  await tap('孝心初燃')
  expect(picture()).toBe('孝心初燃')
  await tap('积善之家')
  expect(screenText()).toContain('再邀请 2 个好友解锁身份')
  expect(picture()).toBe('孝心初燃')

  await openApp('/pages-kvr/jisi/gongde', { as: 16 })
  expect(screenText()).toContain('再邀请 1 个好友解锁身份')
})
