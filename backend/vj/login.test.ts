import { afterAll, expect, test, vi } from 'vitest'
import { phoneOf } from '../seed/people'
import { openBackends } from '../testing'

const town = openBackends()
afterAll(() => town.backend.close())
const logIn = (position: number, data: object) => town.ask('vj/login', { username: phoneOf(position - 1), ...data })

test('an account is entered with a saved session of its own only, again when the answer was lost', async () => {
  const [own, other] = [await town.logIn(2), await town.logIn(3)]
  const change = (access_token: string) => logIn(2, { type: 'qiehuanzhanghao', access_token })
  expect(await change(other.token)).toMatchObject({ code: 500, msg: '登录已失效，请重新登录该账号' })
  await change(own.token)
  const { code, data: token } = await change(own.token)
  expect(code).toBe(200)
  await town.ask('vj/logout', {}, token)
  expect(await change(own.token)).toMatchObject({ code: 500 })
})

test('a new password ends the other sessions, and the end of an account takes along what belongs to it', async () => {
  const [here, there] = [await town.logIn(6), await town.logIn(6)]
  const change = { password: 'Novaru2026', newPassword: 'another-one', confirmNewPassword: 'another-one' }
  expect(await here.ask('vj/updateConfirmNewPassword', change)).toMatchObject({ code: 200 })
  expect(await there.ask('vj/userInfo')).toMatchObject({ code: 401 })

  const companies = async () => (await town.ask('vqapp/home/searchNearbyPage', { type: 2 })).data.length
  const before = await companies()
  expect(await here.ask('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect(await here.ask('vj/userInfo')).toMatchObject({ code: 401 })
  expect(await companies()).toBeLessThan(before)
})

const { frames } = town.open('phone/inbox', '')
async function askCode(phone: string, type: number) {
  await town.ask('vj/smsSend', { phone, type })
  return /验证码是(\d{4})/.exec(frames.at(-1).text)![1]
}

test('whoever guesses a password is stopped, with the right one too, until a code has replaced it', async () => {
  const guesses = ['1', '2', '3', '4', '5', 'Novaru2026'].map((password) => logIn(4, { type: 'mima', password }))
  expect((await Promise.all(guesses)).at(-1)).toMatchObject({ msg: '密码错误次数过多，请十分钟后再试' })
  const phone = phoneOf(3)
  const fresh = { password: 'remembered', confirmPassword: 'remembered' }
  await town.ask('vj/member/forgotPassword', { phone, codepass: await askCode(phone, 6), ...fresh })
  expect(await logIn(4, { type: 'mima', password: 'remembered' })).toMatchObject({ code: 200 })
})

test('a code opens what it was sent for, for five minutes and once', async () => {
  const phone = phoneOf(4)
  const first = await askCode(phone, 8)
  const reset = { phone, codepass: first, password: 'another-one', confirmPassword: 'another-one' }
  const wrong = { code: 500, msg: '验证码错误或已过期' }
  expect(await town.ask('vj/member/forgotPassword', reset)).toMatchObject(wrong)
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 * 60_000 + 1 })
  expect(await logIn(5, { type: 'yanzhengma', codepass: first })).toMatchObject(wrong)
  const codepass = await askCode(phone, 8)
  expect(await logIn(5, { type: 'yanzhengma', codepass })).toMatchObject({ code: 200 })
  expect(await logIn(5, { type: 'yanzhengma', codepass })).toMatchObject(wrong)
  vi.useRealTimers()
})

test('a phone shows the messages of whoever uses it now, none of the one before', async () => {
  const [reader, writer] = [await town.logIn(9), await town.logIn(8)]
  await writer.ask('vj/realTimeArea/add', { cid: 'test' })
  const { map } = await writer.ask('vqapp/article/addArticle', { content: '今天学会了换阀芯', type: 2 })
  const comment = (content: string) =>
    reader.ask('vqapp/article/addArticleComments', { aid: map.articleId, content, parentId: -1 })
  await comment('写得清楚')
  expect(frames.at(-1)).toMatchObject({ kind: 'push', title: '文章评论' })

  const before = frames.length
  await town.logIn(10)
  await comment('还有吗')
  expect(frames).toHaveLength(before)
})
