import { expect, test, vi } from 'vitest'
import { phoneOf } from '../../seed/people'
import { openBackends } from '../../testing'
import { tables } from '../store'

const backends = openBackends()
let last = 0
const newKey = () => String(++last).padStart(32, '0')

async function send(key: string, path: string, data: object, token = '', more: object = {}) {
  const isForm = data instanceof FormData
  const type = isForm ? undefined : { 'content-type': 'application/json' }
  const headers = { token, cookie: 'device=test', 'idempotency-key': key, ...type, ...more }
  const body = isForm ? data : JSON.stringify(data)
  const request = new Request(`http://app/vaxi-api/${path}`, { method: 'POST', headers, body })
  return (await backends.app.fetch(request)).json()
}

const phrase = { type: '8', content: '宝宝会走路了' }
async function writer(position: number) {
  const { request, token } = await backends.logIn(position)
  const path = 'vqapp/usefulExpressions'
  return {
    save: (key: string, content = phrase.content) =>
      send(key, `${path}/saveUsefulExpressions`, { ...phrase, content }, token),
    async kept(): Promise<string[]> {
      const { data } = await request(`${path}/get`, { type: '8' })
      return data.flatMap(({ id, content }: { id: string; content: string }) => (content === phrase.content ? id : []))
    },
    remove: (id: string) => request(`${path}/delUsefulExpressions`, { id }),
    request,
    removeBy: (key: string, id: string) => send(key, `${path}/delUsefulExpressions`, { id }, token),
  }
}

test('a request with the same key runs once, but again with another key or user', async () => {
  const [ye, lin] = [await writer(12), await writer(1)]
  const key = newKey()
  const answers = await Promise.all([ye.save(key), ye.save(key)])
  expect(answers[0]).toMatchObject({ code: 0 })
  expect(answers[1]).toEqual(answers[0])
  expect(await ye.kept()).toHaveLength(1)
  await ye.save(newKey())
  await ye.save(newKey(), '别的')
  await ye.save(key)
  await lin.save(key)
  expect([await ye.kept(), await lin.kept()]).toMatchObject([{ length: 2 }, { length: 1 }])
})

test('a key is over once its user has changed the same record again', async () => {
  const su = await writer(2)
  const [add, remove] = [newKey(), newKey()]
  const response = await su.save(add)
  const [id] = await su.kept()
  for (const _ of ['lost', 'read']) expect(await su.removeBy(remove, id)).toMatchObject({ code: 0 })
  expect(await su.save(add)).toMatchObject({ msg: '内容已有变化，请重新提交' })
  expect((await su.request('vj/requests/close', { key: add })).data).toMatchObject({
    isDone: true,
    isNew: false,
    response,
  })
  expect(await su.kept()).toEqual([])
})

test('repeated changes of a record only update the stored response to the last one', async () => {
  const { token } = await backends.logIn(5)
  const change = vi.spyOn(tables.get('deeds')!, 'change')
  for (const message14 of [0, 1, 0, 1, 0]) await send(newKey(), 'vqapp/member/updateYinTiShi', { message14 }, token)
  expect(change).toHaveBeenCalledTimes(4)
})

test('a key belongs to one content', async () => {
  const [su, key] = [await writer(2), newKey()]
  await su.save(key)
  expect(await su.save(key, '宝宝会说话了')).toMatchObject({ msg: '内容已有变化，请重新提交' })
})

test('closing a request returns its response, or prevents it from running later, for its own user only', async () => {
  const [lin, su] = [await backends.logIn(1), await backends.logIn(2)]
  const path = 'vqapp/usefulExpressions'
  const [done, late] = [newKey(), newKey()]
  const save = (key: string) => send(key, `${path}/saveUsefulExpressions`, phrase, lin.token)
  const response = await save(done)
  // Delete what the request has added. The request still counts as done.
  for (const { id } of (await lin.request(`${path}/get`, { type: '8' })).data)
    await lin.request(`${path}/delUsefulExpressions`, { id })

  for (const key of [done, late])
    expect(await su.request('vj/requests/close', { key })).toMatchObject({ data: { isDone: false } })
  const close = async (key: string) => (await send(newKey(), 'vj/requests/close', { key }, lin.token)).data
  expect(await close(done)).toEqual({ isDone: true, isNew: false, response })
  expect(await save(late)).toMatchObject({ code: 0 })

  const never = newKey()
  for (const _ of ['lost', 'read']) expect(await close(never)).toEqual({ isDone: false })
  expect(await save(never)).toMatchObject({ msg: '这次操作已取消' })
  expect(await send(never, `${path}/saveUsefulExpressions`, phrase)).toMatchObject({ code: '401' })
  expect(await backends.request('vj/requests/close', { key: done })).toMatchObject({ code: 401 })
})

test("a lost response to a code can be repeated, and stored responses can't be read without the key", async () => {
  const { frames } = backends.open('phone/inbox', '')
  const phone = phoneOf(4)
  await backends.request('vj/smsSend', { phone, type: 6 })
  const codepass = /验证码是(\d{4})/.exec(frames.at(-1).text)![1]
  const reset = { phone, codepass, password: 'remembered', confirmPassword: 'remembered' }
  const resetKey = newKey()
  for (const _ of ['lost', 'read'])
    expect(await send(resetKey, 'vj/member/forgotPassword', reset)).toMatchObject({ code: 200 })
  expect(await send(newKey(), 'vj/member/forgotPassword', reset)).toMatchObject({ msg: '验证码错误或已过期' })

  const login = { username: phone, type: 'mima', password: 'remembered' }
  const key = newKey()
  const { data: token } = await send(key, 'vj/login', login)
  expect(await send(key, 'vj/login', login)).toMatchObject({ data: token })
  expect((await send(key, 'vj/login', { ...login, password: 'guessed' })).data).toBeFalsy()
  expect(JSON.stringify(tables.get('deeds')!.find())).not.toMatch(new RegExp(`${token}|${key}`))

  // A short key is ignored, as it could be guessed.
  const guessed = [await send('1', 'vj/login', login), await send('1', 'vj/login', login)]
  expect(guessed[0].data).not.toBe(guessed[1].data)

  // Logging out can be repeated, too, although it ends the session.
  const end = newKey()
  for (const _ of ['lost', 'read']) expect(await send(end, 'vj/logout', {}, token)).toMatchObject({ code: 200 })
})
