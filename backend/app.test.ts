/*
 * Runs the backend through the same entrances its clients use: HTTP requests through `fetch` or a
 * logged-in person's `request`, and websockets through `open`, whose `frames` collect what the
 * backend has sent. Backends are opened before each test and closed after it. The clock is faked,
 * so delayed work such as list updates, identity checks and the assistant's answers only happens
 * when a test advances it. Several tests send the same request as the owner and as somebody else,
 * and expect the second to be refused.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { seededPerson } from './seed/people'
import { deviceFromCookies } from './shared/request/device'
import { pushList } from './shared/request/sockets'
import { tables } from './shared/store'
import { cpuTimeOf, openBackends } from './testing'
import { resumeOf, resumes } from './vq/resumes'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // Only these functions are faked, so promises and other asynchronous steps of a request go on
  // without advancing the clock. This has to come before `openBackends`, or timers started while
  // opening would run on the real clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  backends = openBackends()
})
afterEach(() => {
  // Closing comes first, because timers created on the fake clock can only be cleared by its own
  // `clearTimeout` and `clearInterval`.
  backends.app.close()
  vi.useRealTimers()
})

test('a session works on every backend, and closes its sockets when it ends', async () => {
  const lin = await backends.logIn(1)
  expect(await lin.request('vj/userInfo')).toMatchObject({
    code: 200,
    data: { username: '13800000001', password: '1' },
  })
  // A token with one more character must fail, so it has to match as a whole and not just by its
  // beginning.
  expect(await backends.request('vj/userInfo', {}, lin.token + '0')).toMatchObject({ code: 401 })

  const other = await backends.logIn(1)
  // Both sockets have the same path, with the same phone number, and differ only in their token.
  // The logout below must therefore close sockets by session, not by person.
  const [here, there] = [lin, other].map(({ token }) => backends.open('vaxi-api/vj/websocket/13800000001', token))
  await lin.request('vj/logout')
  expect([here.isClosed(), there.isClosed()]).toEqual([true, false])
  expect(await lin.request('vj/userInfo')).toMatchObject({ code: 401 })
  expect(await other.request('vj/userInfo')).toMatchObject({ code: 200 })
})

test('the conversion of old records changes no initial data, as updates would take that for changes by users', () => {
  const { rows } = tables.get('sowings')!.get('last') as unknown as { rows: Record<'table' | 'id' | 'text', string>[] }
  // Compares the JSON text, so a new field or a different order of the keys counts as a change
  // too, even if the values are equal.
  const isChanged = ({ table, id, text }: (typeof rows)[number]) => JSON.stringify(tables.get(table)!.get(id)) !== text
  // Without this check, the test would also pass if the list of rows were empty.
  expect(rows.length).toBeGreaterThan(1000)
  expect(rows.filter(isChanged)).toEqual([])
})

test('a message reaches the other user and both lists, and nobody else', async () => {
  const [lin, zhou, su] = await Promise.all([backends.logIn(1), backends.logIn(4), backends.logIn(2)])
  const member = (person: typeof lin) => person.map.vqappUserId
  const session = { fromType: 5, toType: 4, toMemberId: member(zhou) }
  const { sessionId } = (await lin.request('vqapp/chat/getSession', session)).data
  const back = { fromType: 4, toType: 5, toMemberId: member(lin) }
  // The second person asks with both types swapped and the first one as the target, and must get
  // the existing session instead of a second one.
  expect((await zhou.request('vqapp/chat/getSession', back)).data.sessionId).toBe(sessionId)

  const log = (person: typeof lin, as = person) =>
    backends.open(`vaxi-api/vqapp/websocket/chatLog/${member(as)}/${sessionId}`, person.token)
  // The first attempt uses the outsider's own member id, the second a participant's id with the
  // outsider's token. Neither may open the log, so knowing the ids in the path isn't enough.
  expect([log(su).refused, log(su, lin).refused]).toEqual([true, true])

  const list = backends.open('vaxi-api/vjapp/ws/chatList/13800000004/4/5/1', zhou.token)
  const mine = log(lin)
  // `fromMemberId` deliberately names a third person. The frame that comes back must carry the id
  // of the person who owns the socket, so the sender isn't taken from the message.
  const text = { title: '在吗', content: '在吗', flag: 0, fromMemberId: member(su), toMemberId: member(zhou) }
  mine.send(text)
  expect(mine.frames.at(-1)).toMatchObject({ content: '在吗', fromMemberId: member(lin) })
  expect(list.frames.at(-1)[0]).toMatchObject({ nickname: '林知远', content: '在吗', isRead: 2, notReadNum: 1 })

  // Opening the log delivers the earlier messages as one array in the first frame, and counts as
  // reading them. The other socket's list shows this only after a delay, hence the 300 ms before
  // `isRead` goes from 2 to 1 and `notReadNum` from 1 to 0.
  const theirs = log(zhou)
  expect(theirs.frames[0].at(-1)).toMatchObject({ content: '在吗' })
  vi.advanceTimersByTime(300)
  expect(list.frames.at(-1)[0]).toMatchObject({ isRead: 1, notReadNum: 0 })

  // Text that can't be parsed must not break the connection, as the following steps go on using
  // this socket.
  mine.sendText('{"broken')

  // Only the receiver can accept a request, whatever `isAgree` the sender sends.
  mine.send({ ...text, flag: 2, isAgree: 1 })
  const { id, isAgree } = theirs.frames.at(-1)
  expect(isAgree).toBe(0)
  // The sender tries to accept their own request by its id. The answer must still show `isAgree:
  // 0`, and only the same frame sent from the other side below changes it to 1.
  mine.send({ id, isAgree: 1 })
  expect(mine.frames.at(-1)).toMatchObject({ id, isAgree: 0 })
  // Both need a WeChat id.
  resumes.add({ ...resumeOf(seededPerson(1).id)!, id: undefined, personId: seededPerson(4).id })
  theirs.send({ id, isAgree: 1 })
  expect(mine.frames.at(-1)).toMatchObject({ id, isAgree: 1, title: 'lin_zhiyuan', content: 'lin_zhiyuan' })
})

test("a guest who sends too much only loses their own socket, also with a user's id as the device", async () => {
  const { token } = await backends.logIn(1)
  const own = backends.open('vaxi-api/vj/websocket/13800000001', token)
  // The guest has no token but gives the id of the logged-in user as their device. If frames were
  // counted by the bare id, these 300 would use up the user's allowance too and close `own`.
  const guest = backends.open('phone/inbox', '', seededPerson(1).id)
  for (let frame = 0; frame < 300; frame++) guest.send({})
  own.send({})
  expect([guest.isClosed(), own.isClosed()]).toEqual([true, false])
})

test("a guest's phone can't fill the memory with its id", () => {
  // The id has 4 × 8 = 32 characters and must be kept as it is. Repeated 10,000 times it has
  // 320,000, and must be replaced or cut to fewer than 100.
  const id = '5f3a'.repeat(8)
  expect(deviceFromCookies(`session=x; device=${id}; a=b`)).toBe(id)
  expect(deviceFromCookies(`device=${id.repeat(10_000)}`).length).toBeLessThan(100)
})

test('the backend can stop while an update of a list is due', async () => {
  const failure = vi.spyOn(console, 'error')
  const { token } = await backends.logIn(4)
  backends.open('vaxi-api/vjapp/ws/chatList/13800000004/4/5/1', token)
  // Two changes right after each other, so that an update is still waiting when the app closes.
  // The clock then passes the time at which it was due, while the store is already closed.
  for (let change = 0; change < 2; change++) pushList('test', seededPerson(4).id, '', () => [])
  backends.app.close()
  vi.advanceTimersByTime(300)
  expect(failure).not.toHaveBeenCalled()
})

test("an identity check is paid once, at the backend's price, before it starts", async () => {
  const su = await backends.logIn(2)
  const lin = await backends.logIn(1)
  const papers = { positiveIdentity: '/a.jpg', negativeIdentity: '/b.jpg', name: '苏婉清', card: '320505199606150025' }
  const { id, money } = (await su.request('vj/renzheng', papers)).data
  // The order repeats the price that the backend returned for this check. The first attempt comes
  // from another user, who must not be able to order for somebody else's `id`.
  const order = { money, role: '12', type: '12', params: { id } }
  expect(await lin.request('vj/enterorder/createOrder', order)).not.toMatchObject({ code: 200 })

  const orderNumber = (await su.request('vj/enterorder/createOrder', order)).data
  // A second order for the same check, which stays unpaid until the check is done. It is used at
  // the end of the test.
  const second = (await su.request('vj/enterorder/createOrder', order)).data
  const pay = { payType: '3', orderNumber }
  expect(await lin.request('vj/enterorder/payEnterOrder', pay)).not.toMatchObject({ code: 200 })
  // Asks twice for payment of one order before either is settled, so two bills exist at the same
  // time. Only the first may be accepted, which gives the outcomes 200 and 400.
  const texts = [
    await su.request('vj/enterorder/payEnterOrder', pay),
    await su.request('vj/enterorder/payEnterOrder', pay),
  ]
  // This bill is also issued before anything is paid, so its refusal at the end has to come from
  // the settling itself and not from issuing the bill.
  const late = (await su.request('vj/enterorder/payEnterOrder', { ...pay, orderNumber: second })).data.payinfo
  const settle = async (order: string) => {
    const body = JSON.stringify({ order, provider: 'alipay' })
    return (await backends.app.fetch(new Request('http://app/phone/pay', { method: 'POST', body }))).status
  }
  const outcomes = []
  for (const { data } of texts) {
    const bill = await (await backends.app.fetch(new Request(`http://app/phone/pay?order=${data.payinfo}`))).json()
    // The bill counts in whole cents while `money` is text with two decimals, so 1990 cents would
    // have to match '19.90'.
    expect((bill.cents / 100).toFixed(2)).toBe(money)
    outcomes.push(await settle(data.payinfo))
  }
  expect(outcomes).toEqual([200, 400])

  const known = async () => (await su.request('vj/getRenzhengByPhone')).data
  expect(await known()).toMatchObject({ status: 0, isUnderReview: true })
  // The asynchronous variant lets promises finish between the timers, which the check needs if its
  // steps await something.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await known()).toMatchObject({ status: 1, isUnderReview: false })
  expect(await settle(late)).toBe(400)
})

test("requests of guests to members' paths and invalid requests are refused without an error", async () => {
  // The header announces a form but lacks the boundary that separates its parts, so reading the
  // body as a form fails. A guest must get the refusal for guests before that matters.
  const unreadable = { method: 'POST', headers: { 'content-type': 'multipart/form-data' }, body: 'x' }
  const response = await backends.app.fetch(new Request('http://app/vaxi-api/pmz/file/upload', unreadable))
  expect(await response.json()).toMatchObject({ code: '20004' })

  const failure = vi.spyOn(console, 'error')
  // The first two bodies aren't JSON, and `null` is JSON but no object. In the last one,
  // converting `phone` to text throws because its `toString` can't be called, and the other fields
  // have an unexpected type or size.
  const strange = ['x', '{', 'null', '{"phone":{"toString":1},"username":{"valueOf":null},"page":1e308,"list":[null]}']
  for (const path of ['vaxi-api/vj/login', 'vaxi-api/vj/smsSend', 'vaxi-api/vqapp/home/selectWaiter', 'phone/pay']) {
    await backends.app.fetch(new Request(`http://app/${path}`, unreadable))
    for (const body of strange) await backends.app.fetch(new Request(`http://app/${path}`, { method: 'POST', body }))
  }
  // The app's error handler logs whatever isn't a `Refusal`, so a silent console means that no
  // request ended in an unexpected error.
  expect(failure).not.toHaveBeenCalled()
})

test("a very long text doesn't block other requests", async () => {
  const lin = await backends.logIn(1)
  // The index makes the entries differ from each other, so handling equal ones only once wouldn't
  // make this input cheap.
  const spouses = Array.from({ length: 10_000 }, (_, index) => ({ name: '某', introduction: index }))
  const hall = { name: '林', jiGuan: '苏州', address: '苏州', relation: '孙', introduction: '。', spouses }
  const effort = await cpuTimeOf(async () => {
    await lin.request('qpapi/XZY/userXing', { xing: '<'.repeat(300_000) })
    await backends.request('qpapi/article/queryNews', { condition: '林'.repeat(100_000), type: 84 })
    // One such search may be fast enough to go unnoticed, so 50 of them, with 30,000 characters
    // each, add up to a measurable time.
    for (let search = 0; search < 50; search++)
      await backends.request('GET vqapp/visitingCategory/eJ/nickName', { nickname: 'ab'.repeat(15_000) })
    expect(await lin.request('qpapi/JST/registerJiSiTang', hall)).toMatchObject({ code: 400 })
    const ids = Array.from({ length: 60_000 }, (_, id) => id)
    expect(await lin.request('DELETE vaxisubjectcomment', ids)).toMatchObject({ msg: '内容太大，无法发送' })
    expect(await lin.request('vqapp/home/selectWaiter', { ids })).toMatchObject({ msg: '内容太大，无法发送' })
  })
  // In ms. Without limits, the requests take much longer.
  expect(effort).toBeLessThan(5000)
})

test("a long query doesn't block other requests", async () => {
  const url = 'http://app/vaxi-api/vj/redis/cache/xingqiu/open?'
  const effort = await cpuTimeOf(async () => {
    // The first query has 250,000 parameters. The second has one value of 480,000 characters full
    // of incomplete percent escapes, which are slow to decode because they can't be read in one
    // go.
    for (const query of ['a&'.repeat(250_000), `a=${'%E4%'.repeat(120_000)}`]) {
      const response = await backends.app.fetch(new Request(url + query))
      expect(await response.json()).toMatchObject({ msg: '内容太大，无法发送' })
    }
  })
  // In ms. Without a limit, the requests take much longer.
  expect(effort).toBeLessThan(600)
})

test("a file's type follows from its content, and its address works on every host", async () => {
  const lin = await backends.logIn(1)
  const send = (content: BlobPart, name: string) => {
    const form = new FormData()
    form.set('file', new File([content], name))
    return lin.request('file/imageUploadUrl', form)
  }
  // The name promises a picture but the content is markup, so the upload must fail. Below, a
  // picture named `.exe` is stored as `.png`.
  expect(await send('<script>alert(1)</script>', 'face.png')).not.toMatchObject({ code: 0 })

  const picture = Uint8Array.of(0x89, 0x50, 0x4e, 0x47, 1, 2, 3, 4, 5, 6)
  const { data: url } = await send(picture, 'face.exe')
  expect(url).toMatch(/^http:\/\/app\/uploads\/\w+\.png$/)
  // Both ends of a range count, so `bytes=4-5` covers two bytes. In `picture` these are the 1 and
  // the 2, out of 10 bytes in total.
  const part = await backends.app.fetch(new Request(url, { headers: { range: 'bytes=4-5' } }))
  expect([part.status, part.headers.get('content-type'), part.headers.get('content-range')]).toEqual([
    206,
    'image/png',
    'bytes 4-5/10',
  ])
  expect(new Uint8Array(await part.arrayBuffer())).toEqual(Uint8Array.of(1, 2))

  const face = { nickname: '林知远', birthday: '1988-04-12', cityCode: '320508' }
  expect(await lin.request('vj/updateUserById', { ...face, header: url })).toMatchObject({ code: 200 })
  const cityCode = '320508' + '1'.repeat(1000)
  expect(await lin.request('vj/updateUserById', { ...face, header: url, cityCode })).toMatchObject({ code: 500 })
  // The second address has no scheme. A browser would add that of the current page and still load
  // the picture from the other host, so checking for `https:` alone wouldn't be enough.
  for (const header of ['https://elsewhere.example/face.png', '//elsewhere.example/face.png'])
    expect(await lin.request('vj/updateUserById', { ...face, header })).toMatchObject({ code: 500 })
})

test("the host shows the user's own balances in all mini-apps", async () => {
  const [lin, su] = [await backends.logIn(1), await backends.logIn(2)]
  expect((await lin.request('vj/myMoney')).data).toMatchObject({ vqapp: { 1: '432.00' }, djj: { 1: '22.00' } })
  // `toEqual` is stricter than the `toMatchObject` above: it also fails if the answer contains
  // balances of further mini-apps.
  expect((await su.request('vj/myMoney')).data).toEqual({ vqapp: {} })

  const list = async (person: typeof lin, data: object) => (await person.request('vj/ric/list', data)).data
  const first = await list(lin, { ricType: 7, page: 1, limit: 2, category1Id: '2051932211061583873' })
  expect(first.list.map(({ title }: { title: string }) => title)).toEqual([
    '血糖高，水果还能吃吗',
    '一天五克盐，到底是多少',
  ])
  expect((await list(lin, { ricType: 6, condition: '白蛇', p_no: 1, p_size: 5 })).articles.total).toBe(0)
  // The words are separated by spaces and together find one article, whereas the single word above
  // finds none.
  expect((await list(lin, { ricType: 6, condition: '老牛 黄宗岳 牛郎', p_no: 1, p_size: 5 })).articles.total).toBe(1)
  expect([await list(lin, { ricType: 11 }), await list(su, { ricType: 11 })]).toMatchObject([
    { length: 2 },
    { length: 0 },
  ])

  const card = {
    cardHolderName: '林知远',
    cardNumber: '6222020000000000000',
    cardType: '工商银行',
    phone: '13800000001',
  }
  await lin.request('vj/userBankCard/add', card)
  const [{ id }] = (await lin.request('vj/userBankCard/list')).data
  expect(await su.request('vj/userBankCard/delete', { id })).not.toMatchObject({ code: 200 })
  // The list still has its one card, so the other user's request was not only answered with an
  // error but also left the card in place.
  expect((await lin.request('vj/userBankCard/list')).data).toHaveLength(1)
})

test('the assistant answers in pieces until it is stopped', async () => {
  const { token } = await backends.logIn(1)
  const { frames, send } = backends.open('vaxi-api/vj/gpt-websocket', token)
  send({ str: '厨房油污怎么清洗？', sessionId: '' })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(frames.at(-1)).toBe('[DONE]')
  expect(
    frames
      .slice(0, -1)
      .map(({ output }) => output.choices[0].message.content)
      .join(''),
  ).toContain('小苏打')

  // Empties the array in place, because the socket goes on adding its frames to this same array.
  frames.length = 0
  send({ str: '面试' })
  await vi.advanceTimersByTimeAsync(100)
  send({ str: '', stop: 'stop' })
  // Taken right after the stop. The 10 seconds that follow were enough for a whole answer above,
  // so any piece still on its way would make the array longer.
  const { length } = frames
  await vi.advanceTimersByTimeAsync(10_000)
  expect(frames).toHaveLength(length)
})
