/*
 * Covers the customer service chat, appeals, notices and the profile, each with a check that the
 * backend holds what the page shows. Failures are produced in two ways: without a network nothing
 * arrives, while on a bad connection a request can be stored although its response is lost. Most
 * waiting is done with `flush`, because answers and closing panels take time. Direct requests by
 * the same account stand for another client.
 */
import { expect, test } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../test/app'
import { onBadConnection } from '../../test/payments'
import { withPicture } from '../../test/pictures'
import { rows } from '../../test/records'

test('the customer service answers known questions, keeps unsent ones, and accepts appeals', async () => {
  await openApp('/pages-pmz/user/customerservice', { as: 12 })
  await tap('付过费的文章在哪里看？')
  const next = () => document.querySelector<HTMLButtonElement>('.card button')!
  expect(next().disabled, 'the next question waits for the answer').toBe(true)
  await flush(1500)
  expect(next().disabled).toBe(false)
  expect(screenText()).toContain('不需要重复付费')
  await type('请留下您的问题', '我想把奶奶也邀请进来')
  await withoutNetwork(() => tap('发送'))
  expect(screenText()).not.toContain('亲友团')
  // The text isn't typed again, so the failed attempt must have left it in the field.
  await tap('发送')
  await flush(1500)
  expect(screenText()).toContain('打开“宝贝”里的“亲友团”')

  await openApp('/pages-pmz/user/liuyan', { as: 12, query: { type: 2 } })
  await type('请输入..', '我的文章被误删了')
  await tap('提交')
  // The first attempt has no phone number and must be stopped with a message. The appeal text
  // stays, so only the number is added.
  expect(screenText()).toContain('请输入联系方式')
  await type('手机号', '13800000012')
  await tap('提交')
  expect(screenText()).toContain('申诉成功')
  await openApp('/pages-pmz/user/customerservice', { as: 12 })
  expect(screenText()).toContain('申诉：我的文章被误删了')
  const me = await otherUsers().logIn(12)
  const entry = { contentType: 1, replyType: 0, shopId: 0 }
  // Stores eleven entries, 第1句 to 第11句, without going through the open page. The next message sent
  // from the page then has to bring them in as well.
  for (let line = 1; line < 12; line++)
    await me.request('pmz/pmzCustomerService/save', { ...entry, content: `第${line}句` })
  await type('请留下您的问题', '说完了')
  await tap('发送')
  expect(screenText().indexOf('猜你想问')).toBeLessThan(screenText().indexOf('第3句'))
  // A user must not be able to write an entry that looks like an answer from the customer service.
  // The page's own entries above use `replyType` 0.
  const forged = { content: '您中奖了', contentType: 1, replyType: 2, userName: '客服', replyUserId: '2', shopId: 0 }
  expect((await me.request('pmz/pmzCustomerService/save', forged)).code).toBe(500)
})

test('a picture for the customer service is sent once, even if its response was lost long ago', async () => {
  await openApp('/pages-pmz/user/customerservice', { as: 12 })
  const countPictures = () => rows('thread_entries').filter(({ picture }) => picture).length
  const before = countPictures()
  // The response is dropped only when `isDone` is set. The picture is therefore stored, as the
  // count shows, while the app believes that sending has failed.
  await onBadConnection(
    (url, _body, isDone) => (isDone && url.includes('pmzCustomerService/save') ? 'lost' : undefined),
    () =>
      withPicture(async () => {
        await tap('发送图片')
        await tap('从相册中选择')
        // The permission is only asked for if it hasn't been answered before.
        if (screenText().includes('允许')) await tap('允许')
      }),
  )
  expect(countPictures()).toBe(before + 1)
  // Eleven minutes later the picture is sent again by hand. The count must stay at `before + 1`,
  // so the repeated request has to be recognised as the same one.
  await flush(11 * 60_000)
  document.querySelector<HTMLElement>('.unsent-media .van-button--primary')!.click()
  await flush(500)
  await tap('不用了')
  expect(countPictures()).toBe(before + 1)
  expect(screenText()).not.toContain('还没有发送')
})

test('a parent reads and deletes notices, and changes the profile', async () => {
  const [friend, mother] = [await otherUsers().logIn(7), await otherUsers().logIn(12)]
  const { data } = await mother.request('pmz/user/getUser')
  await friend.request('pmz/pmzBabyRelatives/invitationSave', { userId: data.buyerUserId })
  await openApp('/pages-pmz/otherPage/userModule/messageCenter', { as: 12 })
  expect(screenText()).toContain('邀请您加入亲友团')
  await tap('删除')
  expect(screenText()).not.toContain('邀请您加入亲友团')

  await openApp('/pages-pmz/aboutPerson/editorialmaterial', { as: 12 })
  await type('请输入您的兴趣爱好', '读绘本，周末爬山')
  await tap('完成')
  expect(screenText()).toContain('提交成功！')
  // `data.site` was read before the edit. Saving the hobby must not clear a field that the user
  // hasn't touched.
  expect((await mother.request('pmz/user/getUser')).data).toMatchObject({ hobby: '读绘本，周末爬山', site: data.site })
})
