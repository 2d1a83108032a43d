/*
 * Checks how the backend treats requests that are sent again with the same idempotency key. `send`
 * makes a request with a chosen key, and `writer` logs a user in and counts the phrases that were
 * really saved, which shows whether a retry ran again or just got the stored response. The loops
 * over 'lost' and 'read' play an app that missed the first response and asks once more. The tests
 * share one set of backends and one counter for keys.
 */
import { expect, test } from 'vitest'
import { phoneOf } from '../../seed/people'
import { openBackends } from '../../testing'
import { tables } from '../store'

const backends = openBackends()
let last = 0
/**
 * Padded to 32 digits, because `validKey` ignores keys with fewer than 16 characters.
 */
const newKey = () => String(++last).padStart(32, '0')

async function send(key: string, endpoint: string, data: object, token = '') {
  // The method is optional and stands first, so the reversed order puts the path first in both
  // cases: 'GET a/b' becomes 'a/b' and 'GET', while 'a/b' alone gets 'POST'.
  const [path, method = 'POST'] = endpoint.split(' ').reverse()
  const headers = { token, cookie: 'device=test', 'idempotency-key': key, 'content-type': 'application/json' }
  const isGet = method === 'GET'
  const url = `http://app/vaxi-api/${path}?${isGet ? new URLSearchParams(data as Record<string, string>) : ''}`
  const request = new Request(url, { method, headers, body: isGet ? undefined : JSON.stringify(data) })
  return (await backends.app.fetch(request)).json()
}

const phrase = { type: '8', content: '宝宝会走路了' }
async function writer(position: number) {
  const { request, token, map } = await backends.logIn(position)
  const path = 'vqapp/usefulExpressions'
  return {
    save: (key: string, content = phrase.content) =>
      send(key, `${path}/saveUsefulExpressions`, { ...phrase, content }, token),
    // Returns the ids of phrases with the usual content only, so phrases saved with another text
    // don't count.
    async kept(): Promise<string[]> {
      const { data } = await request(`${path}/get`, { type: '8' })
      return data.flatMap(({ id, content }: { id: string; content: string }) => (content === phrase.content ? id : []))
    },
    remove: (id: string) => request(`${path}/delUsefulExpressions`, { id }),
    request,
    token,
    map,
    removeBy: (key: string, id: string) => send(key, `${path}/delUsefulExpressions`, { id }, token),
  }
}

test('a request with the same key runs once, but again with another key or user', async () => {
  const [ye, lin] = [await writer(12), await writer(1)]
  const key = newKey()
  // Sent together, so the second request arrives before the first has been answered.
  const answers = await Promise.all([ye.save(key), ye.save(key)])
  expect(answers[0]).toMatchObject({ code: 0 })
  expect(answers[1]).toEqual(answers[0])
  expect(await ye.kept()).toHaveLength(1)
  await ye.save(newKey())
  await ye.save(newKey(), '别的')
  // Still a retry, although the user has saved more since then: only the records that the request
  // itself added are compared.
  await ye.save(key)
  await lin.save(key)
  // Ye has one phrase from `key` and one from the second key. Lin's request with Ye's key ran as a
  // new one, since responses are looked up by user or session.
  expect([await ye.kept(), await lin.kept()]).toMatchObject([{ length: 2 }, { length: 1 }])
})

const HAS_CHANGED = '内容已有变化，请重新提交'

test('a key is over once anybody has changed the records, which closing the request reports every time', async () => {
  const [lin, su] = [await writer(1), await writer(2)]
  const [add, remove] = [newKey(), newKey()]
  const response = await su.save(add)
  const [id] = await su.kept()
  // The retry succeeds although the phrase is gone: the hash was taken after the deletion, and a
  // missing record gives the same hash again.
  for (const _ of ['lost', 'read']) expect(await su.removeBy(remove, id)).toMatchObject({ code: 0 })
  expect(await su.save(add)).toMatchObject({ msg: HAS_CHANGED })
  const close = async (key: string) => (await su.request('vj/requests/close', { key })).data
  // Closing never refuses, but reports the change. `isNew` is false because the added phrase no
  // longer exists.
  for (const _ of ['lost', 'read'])
    expect(await close(add)).toEqual({ isDone: true, isNew: false, hasChanged: true, response })
  expect(await su.kept()).toEqual([])

  // The invited user reads the notice, and later refuses.
  const invite = newKey()
  const sendInvitation = () =>
    send(invite, 'pmz/pmzBabyRelatives/invitationSave', { userId: lin.map.pmzUserId }, su.token)
  expect(await sendInvitation()).toMatchObject({ code: '200' })
  // Reading changes only fields listed in `READING_FIELDS`, which the hash leaves out. The new
  // status further down does count.
  await lin.request('pmz/notice/readAll')
  expect(await sendInvitation()).toMatchObject({ code: '200' })
  const invitations = await lin.request('pmz/pmzBabyRelatives/selectList', { createId: lin.map.pmzUserId, status: 0 })
  const invitation = invitations.data.find(({ userId }: { userId: string }) => userId === su.map.pmzUserId)
  await lin.request('pmz/pmzBabyRelatives/update', { id: invitation.id, status: 2 })
  expect(await sendInvitation()).toMatchObject({ message: HAS_CHANGED })

  // A message changes the group's members, but not the group.
  const [create, { xwUserId }] = [newKey(), lin.map]
  const list = JSON.stringify([xwUserId])
  const createGroup = () => send(create, 'GET qpapi/qinyouqun/createQun', { userid: '', list }, su.token)
  expect(await createGroup()).toMatchObject({ code: 200 })
  const [{ id: groupId }] = (await su.request('qpapi/qinyouqun/searchByUserId')).data
  const message = { messageId: 'a', type: 'text', payload: { text: '大家好' }, timestamp: 1, groupId }
  backends.open(`vaxi-api/qpapi/chat/${xwUserId}`, lin.token).send(message)
  expect(await createGroup()).toMatchObject({ code: 200 })

  const like = newKey()
  const { records } = (await su.request('lnqapi/square/page', { pageNum: 1 })).data
  const path = `lnqapi/square/likeOrCancel/${records[0].squareId}`
  await send(like, path, {}, su.token)
  expect(await close(like)).toMatchObject({ isNew: true, hasChanged: false })
  // The same path takes the like back. The record that the first request added is gone then, so
  // `isNew` turns false, even though the request had been closed before.
  await su.request(path)
  expect(await close(like)).toMatchObject({ isNew: false, hasChanged: true })
})

test('a key belongs to one content', async () => {
  const [su, key] = [await writer(2), newKey()]
  await su.save(key)
  expect(await su.save(key, '宝宝会说话了')).toMatchObject({ msg: HAS_CHANGED })
})

test('a form that was restored after a restart has the same content', async () => {
  const { token, kept } = await writer(3)
  const path = 'vqapp/usefulExpressions/saveUsefulExpressions'
  const key = newKey()
  const { content, type } = phrase
  // The second form has another order and lacks the empty `remark`. `withoutFormat` makes both
  // equal; otherwise the retry would be refused for its other content.
  for (const data of [
    { type, remark: '', content },
    { content, type },
  ])
    expect(await send(key, path, data, token)).toMatchObject({ code: 0 })
  expect(await kept()).toHaveLength(1)
})

test("the key of an earlier request doesn't help to guess its password", async () => {
  const [{ token }, key] = [await backends.logIn(1), newKey()]
  const withdraw = (mima: string) => send(key, 'vqapp/member/yongHuYuTiXian', { type: 0, money: '1', mima }, token)
  for (const _ of ['lost', 'read']) expect(await withdraw('202612')).toMatchObject({ code: 0 })
  // A wrong password is other content and gets the same message as changed records. Each guess is
  // counted, and the fifth reaches `MAX_OTHER_CONTENTS`.
  for (let guess = 0; guess < 5; guess++) expect(await withdraw(`00000${guess}`)).toMatchObject({ msg: HAS_CHANGED })
  // From now on even the right password is refused, so the response no longer tells whether a
  // guess was right.
  expect(await withdraw('202612')).toMatchObject({ msg: HAS_CHANGED })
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

  // Su's attempt stores a cancellation under her own id only. Lin's `late` request can therefore
  // still run below.
  for (const key of [done, late])
    expect(await su.request('vj/requests/close', { key })).toMatchObject({ data: { isDone: false } })
  const close = async (key: string) => (await send(newKey(), 'vj/requests/close', { key }, lin.token)).data
  expect(await close(done)).toEqual({ isDone: true, isNew: false, hasChanged: true, response })
  expect(await save(late)).toMatchObject({ code: 0 })

  const never = newKey()
  // The first call stores an entry without an answer, which the second one finds. This entry stops
  // the request when it arrives after all.
  for (const _ of ['lost', 'read']) expect(await close(never)).toEqual({ isDone: false })
  expect(await save(never)).toMatchObject({ msg: '这次操作已取消' })
  // Without a token, the sender doesn't match the cancelled entry and is asked to log in, instead
  // of learning that the key was cancelled.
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
  // With a new key the request really runs and finds the code used up. So the second success above
  // came from the stored response.
  expect(await send(newKey(), 'vj/member/forgotPassword', reset)).toMatchObject({ msg: '验证码错误或已过期' })

  const login = { username: phone, type: 'mima', password: 'remembered' }
  const key = newKey()
  const { data: token } = await send(key, 'vj/login', login)
  await backends.request('vj/realTimeArea/add', { cid: 'another phone' }, token)
  // Returns the token of the first login rather than a new one. There is no user yet at a login,
  // so the entry is found by the hash of the empty token.
  expect(await send(key, 'vj/login', login)).toMatchObject({ data: token })
  expect((await send(key, 'vj/login', { ...login, password: 'guessed' })).data).toBeFalsy()
  // The table holds just a hash of the key, and the response is encrypted with the key itself.
  expect(JSON.stringify(tables.get('deeds')!.find())).not.toMatch(new RegExp(`${token}|${key}`))

  // A short key is ignored, as it could be guessed.
  const guessed = [await send('1', 'vj/login', login), await send('1', 'vj/login', login)]
  expect(guessed[0].data).not.toBe(guessed[1].data)

  // Logging out can be repeated, too, although it ends the session.
  const end = newKey()
  // The token is no longer valid at the second call, but its hash still finds the stored response.
  for (const _ of ['lost', 'read']) expect(await send(end, 'vj/logout', {}, token)).toMatchObject({ code: 200 })
})
