/*
 * Runs the dialogs within the opened app and judges them by the text on the screen or by the
 * answers of their promises. `flush` lets time pass between the steps, so the order and length of
 * these waits are part of what is checked.
 */
import { expect, test } from 'vitest'
import { expireSession, isGuest } from '@/common/session'
import { requset } from '@/utils/requset'
import { toastError } from '@/common/responses'
import { back, flush, openApp, screenText, tap } from '../../test/app'
import { confirm, cancelLoading, toast, withLoading } from './dialogs'
import { navigateTo } from './navigation'
import { storage } from './storage'

test('a repeated message is visible for the same time', async () => {
  await openApp('/pages/login/login')
  toast('余额不足')
  await flush(1500)
  toast('余额不足')
  await flush(1500)
  // This is 3000 after the first message but only 1500 after the second, so the repeat must have
  // started the time anew.
  expect(screenText()).toContain('余额不足')
  await flush(1500)
  expect(screenText()).not.toContain('余额不足')
})

test('going back cancels waiting on a lost connection', async () => {
  await openApp('/pages/login/login')
  await navigateTo('/pages/login/register')
  let arrive = () => {}
  void withLoading(new Promise<void>((resolve) => (arrive = resolve)))
  await flush(500)
  expect(screenText()).toContain('加载中')
  await back()
  await flush(400)
  expect(screenText()).not.toContain('加载中')
  // When the cancelled request ends, the loading sign of the next request stays.
  void withLoading(new Promise(() => {}))
  // The new sign has to be visible before the old request ends; only then does it show that the
  // old one doesn't remove it.
  await flush(500)
  arrive()
  await flush(100)
  expect(screenText()).toContain('加载中')
  // The second promise never settles, so its sign has to be ended by hand.
  cancelLoading()
})

test('the end of a session shows one message, whatever else has failed', async () => {
  await openApp('/pages/login/login', { as: 1 })
  storage.set('access_token', 'nobody')
  const answers = await Promise.all([
    requset({ url: 'member/selectMember' }),
    requset({ url: 'home/redHits', method: 'GET' }),
  ])
  // Both failed answers and an unrelated message compete with the notice about the session, which
  // has to be the only one left.
  answers.forEach(toastError)
  toast('切换失败')
  await flush(400)
  expect(screenText()).toContain('登录状态已失效')
  expect(screenText()).not.toMatch(/请先登录|切换失败/)
  expect(isGuest()).toBe(true)
  await tap('确定')
  toast('验证码已发送')
  await flush(400)
  expect(screenText()).toContain('验证码已发送')
})

test('a question that is closed by going back or by another question has no answer', async () => {
  await openApp('/pages/login/login')
  // Each question closes the one before, so the tap answers the third. The fourth is open when the
  // event for going back arrives.
  const questions = ['删除这张银行卡？', '退出登录？', '注销账号？'].map((text) => confirm({ text }))
  await flush(400)
  await tap('确定')
  questions.push(confirm({ text: '清理缓存？' }))
  await flush(400)
  dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
  expect(await Promise.all(questions)).toEqual([undefined, undefined, true, undefined])
})

test("records of a page that is still open when its session ends aren't stored again", async () => {
  await openApp('/pages/seting/anquan/yinhangka/bangding', {
    as: 1,
    query: { form: { cardNumber: '6222021234567890' } },
  })
  const kept = () => JSON.stringify({ ...sessionStorage }).includes('6222021234567890')
  // Makes sure that the record was stored at all; otherwise its absence at the end would prove
  // nothing.
  expect(kept()).toBe(true)
  expireSession()
  await navigateTo('/pages/login/login')
  await flush(400)
  await back()
  expect(kept()).toBe(false)
})
