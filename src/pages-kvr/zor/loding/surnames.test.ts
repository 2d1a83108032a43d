/*
 * Stores a surname, opens the page about its origin and follows the links from there to an altar
 * or to the user's own hall.
 */
import { expect, test } from 'vitest'
import { storeSurname } from '../../components/surnames'
import { flush, openApp, screenText, tap } from '../../../../test/app'

test("a surname shows its origin and links to its founder's altar", async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  // The surname is stored as HTML, with the founder in the link's `href`. The page shows 挥 as the
  // link to tap.
  storeSurname('<p><a href="挥">张</a></p>')
  await openApp('/pages-kvr/zor/loding/xingshiqiyuan?type=1')
  await flush(600)
  expect(screenText()).toMatch(/“张”氏起源.*Zhāng.*清河/s)
  // There is no link to the user's own hall, as it belongs to another surname.
  expect(screenText()).not.toContain('祠堂')
  await tap('挥')
  await flush(1000)
  expect(document.querySelector('.altar')?.textContent).toContain('挥')

  // 林 is stored without a link to a founder. It is the surname of user 1's hall, so 进入祠堂 appears
  // this time.
  storeSurname('<p>林</p>')
  await openApp('/pages-kvr/zor/loding/xingshiqiyuan?type=1')
  await flush(600)
  await tap('进入祠堂')
  await flush(600)
  expect(screenText()).toContain('林氏祠堂')
})

test('a founder has a biography', async () => {
  await openApp('/pages-kvr/zor/xungen/shizhu?type=81&id=3')
  await flush(600)
  expect(screenText()).toContain('弓正')
})
