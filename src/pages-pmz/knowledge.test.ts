/*
 * Checks who can see, publish and buy articles. Guests are sent to the login, a draft gives way to
 * a version that another phone has published, and a paid article stays cut off until it is bought.
 * The purchase goes from the article through payment and password back to the full text and its
 * comments.
 */
import { expect, test } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../test/app'

test('guests have to log in to see their own articles', async () => {
  await openApp('/pages-pmz/articleproblem/articleproblem')
  expect(screenText()).not.toContain('编辑')
  expect(screenText()).toContain('登录')
})

test('a draft that was published on another phone stays published', async () => {
  await openApp('/pages/tabbar/my', { as: 11 })
  const phone = await otherUsers().logIn(11)
  const form = { title: '晚饭后的散步', text: '<p>走一走</p>', type: ',13,', chargeStatus: 0, coverImg: '', status: 1 }
  await phone.request('pmz/pmzArticle/save', form)
  // A page size of one returns just the first article, which the test takes to be the one saved
  // above.
  const own = { createId: phone.map.pmzUserId, pageNo: 1, pageSize: 1 }
  const [{ id }] = (await phone.request('pmz/pmzArticle/selectPage', { ...own, status: 1 })).data.list
  await openApp('/pages-pmz/story/story', { query: { num: 0, articleid: id } })
  await phone.request('pmz/pmzArticle/update', { ...form, id, status: 0 })
  // The editor was opened while the article was a draft. Saving it as a draft now would withdraw
  // the published version, so a message appears instead.
  await tap('存草稿')
  expect(screenText()).toContain('已在别处发布')
  expect((await phone.request('pmz/pmzArticle/selectPage', { ...own, status: 0 })).data.list).toMatchObject([{ id }])
})

test('a paid article is bought from the wallet, read and commented', async () => {
  await openApp('/pages-pmz/tabbar/babyaskme/babyaskme', { as: 1 })
  await tap('学习陪伴')
  const row = [...document.querySelectorAll<HTMLElement>('.article-row')].find((one) =>
    one.textContent!.includes('一年级前的暑假'),
  )!
  row.click()
  await flush(500)
  expect(screenText()).toContain('很多家长问我')
  // This text is near the end of the article and appears only after the purchase.
  expect(screenText()).not.toContain('第五件')

  await tap('阅读全文')
  await tap('去付费')
  await tap('确认支付')
  for (const digit of '202612') await tap(digit)
  expect(screenText()).toContain('购买成功')
  // The payment has succeeded, but loading the full text fails. The page must offer to load it
  // again and not ask for a second payment.
  await withoutNetwork(() => flush(1500))
  expect(screenText()).toMatch(/已付费，全文还没有加载/)
  expect(screenText()).not.toContain('点击付费')
  await tap('重新加载')
  expect(screenText()).toContain('第五件')

  await type('快来积极发言吧~', '第五条我们家一直在做')
  await tap('发送')
  expect(screenText()).toMatch(/3条评论.*第五条我们家一直在做刚刚/s)
})
