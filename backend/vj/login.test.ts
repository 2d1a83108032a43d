import { afterAll, expect, test, vi } from 'vitest'
import { PASSWORD, phoneOf, seededPerson } from '../seed/people'
import { articles, favourites } from '../shared/text/articles'
import { saltedHash } from '../shared/request/hashes'
import { people } from '../shared/request/people'
import { history } from '../shared/store/history'
import { pushMessage } from '../shared/talk/notices'
import { thread } from '../shared/talk/thread'
import { openBackends } from '../testing'

const backends = openBackends()
afterAll(() => backends.app.close())
const logIn = (position: number, data: object) =>
  backends.request('vj/login', { username: phoneOf(position - 1), ...data })

test('a saved session opens its own account, even if the phone number belongs to somebody else now', async () => {
  const { token } = await backends.logIn(2)
  const change = (position: number) => logIn(position, { type: 'qiehuanzhanghao', access_token: token })
  for (const saved of [2, 2, 3])
    expect(await change(saved)).toMatchObject({ code: 200, data: token, map: { user: { phone: phoneOf(1) } } })
  await backends.request('vj/logout', {}, token)
  expect(await change(2)).toMatchObject({ code: 500, msg: '登录已失效，请重新登录该账号' })
})

test('a new password ends other sessions, and a deleted account removes its data', async () => {
  const [here, there] = [await backends.logIn(6), await backends.logIn(6)]
  const change = { password: 'Novaru2026', newPassword: 'another-one', confirmNewPassword: 'another-one' }
  expect(await here.request('vj/updateConfirmNewPassword', change)).toMatchObject({ code: 200 })
  expect(await there.request('vj/userInfo')).toMatchObject({ code: 401 })

  const companies = async () => (await backends.request('vqapp/home/searchNearbyPage', { type: 2 })).data.length
  const before = await companies()
  const { id } = here.map.user
  const left = () =>
    [history('services').list(id), favourites.targetsOf(id), thread('services 3').list(id)].flat().length
  await here.request('vqapp/home/searchHomePage', { str: '月嫂' })
  await here.request('vqapp/memberArticle/collecting', { aId: articles.first({ area: 'vq' })!.id })
  await here.request('vqapp/LiuYan/addLiuYan', { type: 3, content: '请问怎么注销？' })
  expect(left()).toBeGreaterThan(2)
  expect(await here.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect(await here.request('vj/userInfo')).toMatchObject({ code: 401 })
  expect(await companies()).toBeLessThan(before)
  expect(left()).toBe(0)
})

const { frames } = backends.open('phone/inbox', '')
async function requestCode(phone: string, type: number) {
  await backends.request('vj/smsSend', { phone, type })
  return /验证码是(\d{4})/.exec(frames.at(-1).text)![1]
}

test('guessing a password is stopped without locking out the owner on their own phone', async () => {
  const from = (device: string, password: string) =>
    backends.request('vj/login', { username: phoneOf(3), type: 'mima', password }, '', device)
  expect(await from('own', 'Novaru2026')).toMatchObject({ code: 200 })
  for (const guess of '12345') await from('stranger' + guess, guess)
  const stopped = { msg: '密码错误次数过多，请十分钟后再试' }
  expect([await from('another', 'Novaru2026'), await from('own', 'Novaru2026')]).toMatchObject([stopped, { code: 200 }])

  for (const guess of '12345') await from('own', guess)
  expect(await from('own', 'Novaru2026')).toMatchObject(stopped)
  const phone = phoneOf(3)
  const fresh = { password: 'remembered', confirmPassword: 'remembered' }
  await backends.request('vj/member/forgotPassword', { phone, codepass: await requestCode(phone, 6), ...fresh })
  expect(await logIn(4, { type: 'mima', password: 'remembered' })).toMatchObject({ code: 200 })
})

test('passwords are hashed in the background, and simultaneous guesses are counted one by one', async () => {
  const guesses = Array.from({ length: 8 }, () => logIn(12, { type: 'mima', password: 'guess' }))
  const first = await Promise.race([...guesses, backends.request('vj/userInfo')])
  expect(first).toMatchObject({ code: 401 })
  const texts = (await Promise.all(guesses)).map(({ msg }) => msg)
  expect(texts.filter((text) => text === '手机号或密码错误')).toHaveLength(5)
})

test('a user who changes a password many times at once delays nobody else', async () => {
  const [su, chen] = [await backends.logIn(2), await backends.logIn(3)]
  const digits = { password: '202612', newPassword: '202612', confirmNewPassword: '202612' }
  const change = ({ request }: typeof su) => request('vj/updateConfirmNewZhiFuPassword', digits)
  let done = 0
  const all = Array.from({ length: 30 }, async () => {
    expect(await change(su)).toMatchObject({ code: 200 })
    done++
  })
  expect(await change(chen)).toMatchObject({ code: 200 })
  expect(done).toBeLessThan(5)
  await Promise.all(all)
})

test('a code is valid for its purpose, for five minutes and once', async () => {
  const phone = phoneOf(4)
  const first = await requestCode(phone, 8)
  const reset = { phone, codepass: first, password: 'another-one', confirmPassword: 'another-one' }
  const wrong = { code: 500, msg: '验证码错误或已过期' }
  expect(await backends.request('vj/member/forgotPassword', reset)).toMatchObject(wrong)
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 * 60_000 + 1 })
  expect(await logIn(5, { type: 'yanzhengma', codepass: first })).toMatchObject(wrong)
  const codepass = await requestCode(phone, 8)
  expect(await logIn(5, { type: 'yanzhengma', codepass })).toMatchObject({ code: 200 })
  expect(await logIn(5, { type: 'yanzhengma', codepass })).toMatchObject(wrong)
  vi.useRealTimers()
})

test('a code belongs to the phone that requested it, with few attempts, a pause and a daily limit', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const phone = phoneOf(10)
  const codepass = await requestCode(phone, 8)
  const guess = (code: string, device?: string) =>
    backends.request('vj/login', { username: phone, type: 'yanzhengma', codepass: code }, '', device)
  for (const wrong of '123456') await guess(wrong, 'stranger')
  expect(await guess(codepass, 'stranger')).toMatchObject({ msg: '验证码错误或已过期' })
  for (const wrong of '12345') await guess(wrong)
  expect(await guess(codepass)).toMatchObject({ msg: '验证码错误次数过多，请重新获取' })

  const resend = () => backends.request('vj/smsSend', { phone, type: 8 })
  expect(await resend()).toMatchObject({ msg: '验证码已发送，请稍后再试' })
  for (let sent = 1; sent < 10; sent++) {
    vi.setSystemTime(Date.now() + 60_000)
    expect(await resend()).toMatchObject({ code: 200 })
  }
  vi.setSystemTime(Date.now() + 60_000)
  expect(await resend()).toMatchObject({ msg: '今天获取验证码次数过多，请明天再试' })
  // The limit doesn't affect a user who requests one code a day.
  for (let day = 0; day < 12; day++) {
    vi.setSystemTime(Date.now() + 23 * 3600_000)
    expect(await backends.request('vj/smsSend', { phone: phoneOf(12), type: 8 })).toMatchObject({ code: 200 })
  }
  vi.useRealTimers()
})

test('requesting too many codes only blocks the same phone', async () => {
  const sendFrom = async (address: string, phone: string, type: number, device: string) => {
    const headers = { cookie: `device=${device}`, 'x-forwarded-for': address }
    const body = JSON.stringify({ phone, type })
    const request = new Request('http://app/vaxi-api/vj/smsSend', { method: 'POST', headers, body })
    return (await backends.app.fetch(request)).json()
  }
  const [owned, free] = [phoneOf(11), '13912345678']
  for (let n = 0; n < 11; n++) await sendFrom('10.0.0.1', owned, 8, `bad${n}`)
  for (let n = 0; n < 11; n++) await sendFrom('10.0.0.1', free, 1, `bad${n}`)
  const stopped = { msg: '今天获取验证码次数过多，请明天再试' }
  expect(await sendFrom('10.0.0.1', owned, 8, 'bad')).toMatchObject(stopped)
  expect(await sendFrom('10.0.0.2', owned, 8, 'new-phone')).toMatchObject({ code: 200 })
  expect(await sendFrom('10.0.0.2', free, 1, 'new-phone')).toMatchObject({ code: 200 })

  for (let n = 0; n < 100; n++) await sendFrom('10.0.0.1', String(13611110000 + n), 1, 'bad')
  expect(await sendFrom('10.0.0.1', '13712345678', 1, 'bad')).toMatchObject(stopped)
})

test('a phone only shows the messages of its current user', async () => {
  const call = () => pushMessage(seededPerson(8).id, '新消息', '您好', { type: '3' })
  await backends.logIn(8)
  call()
  expect(frames.at(-1)).toMatchObject({ kind: 'push', title: '新消息' })

  const before = frames.length
  await backends.logIn(10)
  call()
  expect(frames).toHaveLength(before)

  // A phone that was offline doesn't get messages for its previous user later, either.
  const enter = (position: number) =>
    backends.request('vj/login', { username: phoneOf(position - 1), type: 'mima', password: PASSWORD }, '', 'pocket')
  await enter(8)
  call()
  await enter(10)
  const pocket = backends.open('phone/inbox', '', 'pocket')
  pocket.send({ shown: [] })
  expect(pocket.frames).toEqual([])
})

test('push messages go to all phones on which the user is logged in', async () => {
  const user = seededPerson(7)
  const phone = async (device: string, { phone: username } = user) => {
    const { data: token } = await backends.request(
      'vj/login',
      { username, type: 'mima', password: PASSWORD },
      '',
      device,
    )
    const request = (path: string, data: object = {}) => backends.request('vj/' + path, data, token, device)
    return { frames: backends.open('phone/inbox', '', device).frames, request }
  }
  const receivers = (...phones: Awaited<ReturnType<typeof phone>>[]) => {
    pushMessage(user.id, '新消息', '您好', { type: '3' })
    return phones.map(({ frames }) => frames.splice(0).length)
  }
  const [kept, lost] = [await phone('kept'), await phone('lost')]
  expect(receivers(kept, lost)).toEqual([1, 1])
  const change = { password: PASSWORD, newPassword: PASSWORD, confirmNewPassword: PASSWORD }
  expect(await kept.request('updateConfirmNewPassword', change)).toMatchObject({ code: 200 })
  expect(receivers(kept, lost)).toEqual([1, 0])

  const [second, shared] = [await phone('second'), await phone('shared')]
  await phone('shared', seededPerson(10))
  expect(receivers(kept, second, shared)).toEqual([1, 1, 0])
  await second.request('logout')
  expect(receivers(kept, second)).toEqual([1, 0])
})

test.each([
  ['vj/setPassword', { newPassword: 'another-1', confirmNewPassword: 'another-1' }],
  ['lnqapi/user/setPassword', { password: 'another-1' }],
])('a first password also ends the session on a lost phone: %s', async (path, password) => {
  people.change(seededPerson(14).id, { passwordHash: saltedHash(PASSWORD) })
  const [here, lost] = [await backends.logIn(14), await backends.logIn(14)]
  people.change(here.map.user.id, { passwordHash: '' })
  expect(await here.request(path, password)).toMatchObject({ code: 200 })
  expect([await lost.request('vj/userInfo'), await here.request('vj/userInfo')]).toMatchObject([
    { code: 401 },
    { code: 200 },
  ])
})

test('behind an https server, URLs use https, and the cookie is only sent there', async () => {
  const { token } = await backends.logIn(2)
  const requestFrom = async (referer: string) => {
    const request = new Request('http://app/vaxi-api/vqapp/member/myQrcode', { headers: { token, referer } })
    const response = await backends.app.fetch(request)
    return [
      (await response.json()).data.qrcontent.split('/share')[0],
      /; Secure$/.test(response.headers.get('set-cookie')!),
    ]
  }
  expect(await requestFrom('http://app/')).toEqual(['http://app', false])
  expect(await requestFrom('https://app/')).toEqual(['https://app', true])
  expect(await requestFrom('https://elsewhere/')).toEqual(['http://app', false])
})

test('after a login, pictures and sockets use the new session', async () => {
  const before = await backends.logIn(3)
  const request = new Request('http://app/vaxi-api/vj/login', {
    method: 'POST',
    headers: { 'content-type': 'application/json', cookie: `session=${before.token}` },
    body: JSON.stringify({ username: phoneOf(1), type: 'mima', password: PASSWORD }),
  })
  const response = await backends.app.fetch(request)
  expect(response.headers.get('set-cookie')).toContain(`session=${(await response.json()).data};`)
})
