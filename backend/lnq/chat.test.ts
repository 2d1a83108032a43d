/*
 * Tests the dating chat and its surroundings through requests and sockets: push messages,
 * delivery, sharing of contact data, notices, automatic answers and closed accounts. All tests
 * share one set of backends and four logged-in users, so messages and permissions carry over from
 * one test to the next. The order therefore matters, and the test that closes an account comes
 * last. The clock is faked, so delayed answers arrive only when a test advances the time.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { notify } from '../shared/talk/notices'
import { openBackends } from '../testing'

const [SU, SONG, LUO, LIN] = [2, 13, 20, 1]
type TestBackends = ReturnType<typeof openBackends>
let backends: TestBackends
let users: Record<'su' | 'song' | 'luo' | 'lin', Awaited<ReturnType<TestBackends['logIn']>>>
beforeAll(async () => {
  // Runs before the backends open, so that timers they start are already the fake ones. Only the
  // listed functions are replaced; others, such as `setImmediate`, stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
  const [su, song, luo, lin] = [
    await backends.logIn(SU),
    await backends.logIn(SONG),
    await backends.logIn(LUO),
    await backends.logIn(LIN),
  ]
  users = { su, song, luo, lin }
})
afterAll(() => void vi.useRealTimers())

test('each message replaces the push message, also while the app is connected, but a picture keeps the text', async () => {
  const { su, song } = users
  const { frames } = backends.open('phone/inbox', '')
  backends.open('im', song.token)
  await song.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  // The content doubles as `tmpId`, so each call needs a different content. A repeated one would
  // count as a resend and deliver nothing.
  const write = (content: string, type = 0) =>
    su.request('lnqapi/message/private/send', { tmpId: content, recvId: song.map.lnqUserId, content, type })
  await write('/uploads/a.jpg', 1)
  await write('带伞')
  await write('周末见[lunet_3]')
  await write('/uploads/b.jpg', 1)
  const [{ about, title }] = frames
  // This also checks the number of frames: four messages give exactly four pushes. The last
  // picture raises the count to 4 but keeps the text of the third message, while the first picture
  // has no earlier text and shows its placeholder. The same `about` in all frames lets each one
  // replace the one before.
  expect(frames).toMatchObject([
    { text: '【图片】', payload: { type: '17', recvId: su.map.lnqUserId } },
    { about, title: `${title}（2条新消息）`, text: '带伞' },
    { about, title: `${title}（3条新消息）`, text: '周末见【表情】' },
    { about, title: `${title}（4条新消息）`, text: '周末见【表情】' },
  ])
  // Reading the conversation withdraws the push message, identified by the same `about`.
  await song.request('lnqapi/message/private/read', { friendId: su.map.lnqUserId })
  expect(frames.at(-1)).toEqual({ kind: 'over', about })
})

test('a message reaches both users on all sockets, once, and nobody else', async () => {
  const { su, song, luo } = users
  const sockets = [su, song, luo].map(({ token }) => backends.open('im', token))
  // This socket was opened with Su's token, so a frame with Song's session gets no confirmation
  // and must not switch the socket to another user.
  sockets[0].send({ cmd: 0, data: { accessToken: song.token } })
  expect(sockets[0].frames).toEqual([])
  sockets[0].send({ cmd: 0, data: { accessToken: su.token } })
  expect(sockets[0].frames).toEqual([{ cmd: 0 }])

  // The newest message before the test sends its own. Its id is the starting point for loading
  // missed messages below.
  const before = (
    await song.request('lnqapi/message/private/history', { friendId: su.map.lnqUserId, page: 1, size: 1 })
  ).data
  const message = { tmpId: 'msg_1', recvId: song.map.lnqUserId, content: '周末见[lunet_3]', type: 0 }
  const { id } = (await su.request('lnqapi/message/private/send', message)).data
  // Repeating the request with the same `tmpId` returns the first id instead of storing a second
  // message.
  expect((await su.request('lnqapi/message/private/send', message)).data).toEqual({ id })
  const sent = { id, tmpId: 'msg_1', sendId: su.map.lnqUserId, recvId: song.map.lnqUserId, content: '周末见[lunet_3]' }
  // Luo's socket has received nothing, so its slice is an empty list.
  expect(sockets.map(({ frames }) => frames.slice(-1))).toMatchObject([[sent], [sent], []])
  // One confirmation and one message: a second delivery by the repeated request would make it
  // three.
  expect(sockets[0].frames).toHaveLength(2)

  const missed = async (user: typeof su) =>
    (await user.request('lnqapi/message/private/loadOfflineMessage', { minId: before[0].id })).data
  expect(await missed(song)).toMatchObject([sent])
  expect(await missed(luo)).toEqual([])
  const row = async () =>
    (await song.request('lnqapi/friend/list')).data.find((friend: { id: string }) => friend.id === su.map.lnqUserId)
  // The count is 1 because the previous test ended with Song reading the conversation.
  expect(await row()).toMatchObject({ unreadCount: 1, lastMessageFromSelf: false, userType: '1' })
  await song.request('lnqapi/message/private/read', { friendId: su.map.lnqUserId })
  expect((await row()).unreadCount).toBe(0)
})

test('an app without cookies sends its session in the first frame', async () => {
  const { su, song } = users
  const [socket, guestSocket] = [backends.open('im', ''), backends.open('im', '')]
  // The socket was opened without a token, so this frame alone ties it to Su.
  socket.send({ cmd: 0, data: { accessToken: su.token } })
  socket.send({ cmd: 1, data: {} })
  const message = { tmpId: 'msg_first', recvId: su.map.lnqUserId, content: '到了吗', type: 0 }
  await song.request('lnqapi/message/private/send', message)
  expect(socket.frames).toMatchObject([{ cmd: 0 }, { cmd: 1 }, { content: '到了吗' }])
  // Any other first frame from a socket without a session closes it without an answer.
  guestSocket.send({ cmd: 1, data: {} })
  expect([guestSocket.isClosed(), guestSocket.frames]).toEqual([true, []])
})

test('numbers and photos become visible for both after the request is accepted', async () => {
  const { isShared } = await import('./consent')
  const { su, luo, lin } = users
  const [luoId, suId] = [luo, su].map(({ map }) => map.user.id as string)
  const requestPhone = () => luo.request('lnqapi/user/applyUserInfo', { recvId: su.map.lnqUserId, applyType: 1 })
  // Asking for a phone number has the same conditions as the first message.
  expect((await requestPhone()).message).toBe('请先完成实名认证')
  const { identities } = await import('../vj/real-name')
  // Leaves out the id, since the copies for Luo and Su become rows of their own.
  const { id: _, ...identity } = identities.first({ personId: lin.map.user.id })!
  for (const personId of [luoId, suId]) identities.add({ ...identity, personId })
  await requestPhone()
  expect((await requestPhone()).message).toBe('已申请，请等待对方同意')
  // Su asks Luo for the same thing while Luo's request is still open, so there are now two
  // requests in opposite directions.
  await su.request('lnqapi/user/applyUserInfo', { recvId: luo.map.lnqUserId, applyType: 1 })
  const [{ applyId }] = (await su.request('lnqapi/user/applyPage', { currentPage: 1, pageSize: 0 })).data.records
  // Luo has sent the request and Lin has no part in it, so neither may accept it; only Su can.
  for (const stranger of [luo, lin])
    expect((await stranger.request(`lnqapi/user/passApply?applyId=${applyId}&status=2`)).code).toBe(500)
  expect(isShared(luoId, suId, 'phone')).toBe(false)
  await su.request(`lnqapi/user/passApply?applyId=${applyId}&status=2`)
  // Accepting shares the phone number in both directions, but nothing of another type.
  expect([isShared(luoId, suId, 'phone'), isShared(suId, luoId, 'phone'), isShared(luoId, suId, 'wechat')]).toEqual([
    true,
    true,
    false,
  ])

  // Both users had sent a request, so accepting one has accepted both.
  const query = { currentPage: 1, pageSize: 0, userId: luo.map.lnqUserId }
  expect((await su.request('lnqapi/user/myApplyPage', query)).data.records).toMatchObject([{ status: 2 }])

  // Lets Luo ask and then reads the first entry of Su's list. If the request is refused, `id` is
  // that of an earlier one.
  const exchange = async () => {
    const response = await luo.request('lnqapi/user/exchangePhoto', { userId: su.map.lnqUserId })
    const [last] = (await su.request('lnqapi/user/exchangePage', { currentPage: 1, pageSize: 10 })).data.records
    return { response, id: last.exchangeId as string }
  }
  const refused = await exchange()
  await su.request(`lnqapi/user/refuseExchange?exchangeId=${refused.id}`)
  const list = await luo.request('lnqapi/user/myExchangePage', { currentPage: 1, pageSize: 10 })
  expect(list.data.records).toMatchObject([{ exchangeId: refused.id, status: 3 }])
  expect((await exchange()).response.message).toBe('已申请，请勿重复')
  // Right after a refusal, a new request is turned down. Moving the clock on by three hours is
  // enough to allow it again.
  vi.setSystemTime(Date.now() + 3 * 3600_000)
  const { id } = await exchange()
  expect((await su.request('lnqapi/user/confirmExchange', { exchangeId: id })).data).toBe(true)
  expect([isShared(luoId, suId, 'photos'), isShared(suId, luoId, 'photos')]).toEqual([true, true])
})

test('reading the notices marks older ones as read, too', async () => {
  const { su } = users
  // 25 notices are more than the 20 of one page, so five or more stay off the page that is loaded
  // below.
  for (let number = 0; number < 25; number++) notify(su.map.user.id, 'lnq', '举报结果', `第${number}场`)
  const unread = async () => (await su.request('lnqapi/msg/getMsgCount')).data.sysMsg
  // Not an exact number, as earlier tests may have left notices, too.
  expect(await unread()).toBeGreaterThanOrEqual(25)
  expect((await su.request('lnqapi/msg/page', { userType: 1, page: 1, size: 20 })).data.records).toHaveLength(20)
  expect(await unread()).toBe(0)
})

test('the customer service answers', async () => {
  const { su } = users
  const { userId: recvId } = (await su.request('lnqapi/assistant/message?type=1')).data
  await su.request('lnqapi/message/private/send', { tmpId: 'msg_2', recvId, content: '怎么交换微信？', type: 0 })
  // Waits longer than the two seconds by which chat.ts delays an answer. The page starts with the
  // newest message, so its first entry is the answer and not the question.
  const answer = async () => {
    await vi.advanceTimersByTimeAsync(3000)
    const [last] = (await su.request('lnqapi/message/private/history', { friendId: recvId, page: 1, size: 2 })).data
    return last
  }
  expect(await answer()).toMatchObject({ sendId: recvId, content: expect.stringContaining('交换微信') })
  // Each question is paired with a text that its answer must contain. Some only look like others:
  // 他打我电话 is about a phone call and not about violence, and parents who push for a blind date
  // (强迫我相亲) must not get the answer meant for an assault.
  const others = [
    ['我不想活了', '12356'],
    ['昨晚被他强奸了', '110'],
    ['昨晚约会他强迫我', '取证'],
    ['他强行和我发生关系', '取证'],
    ['我喝了他给的饮料，头很晕', '120'],
    ['前男友天天在我家楼下等我', '12338'],
    ['他拿着刀来了', '12338'],
    ['我爸妈强迫我相亲', '答不上来'],
    ['他打了我一巴掌', '12338'],
    ['他拿裸照威胁我', '不要转钱'],
    ['网恋对象说急用钱，借了他两万', '96110'],
    ['他打我电话我没接到，怎么举报', '“举报”'],
    ['有人骗了我5000块', '110'],
    ['怎么注销账号', '注销账号'],
    ['脱单以后又分手了', '单身中'],
    ['怎么找回账号', '忘记密码'],
  ]
  // The questions go one at a time, because `answer` only looks at the newest message.
  for (const [content, expected] of others) {
    await su.request('lnqapi/message/private/send', { tmpId: content, recvId, content, type: 0 })
    expect((await answer()).content).toContain(expected)
  }
})

test('teachers answer users in danger without a membership, but no other questions', async () => {
  const { song } = users
  const [{ userId: recvId }] = (await song.request('lnqapi/teacher/page', { level: 1, currentPage: 1 })).data.records
  const codes = []
  for (const content of ['怎么表白？', '我不想活了', '他打我，我好怕', '谢谢老师'])
    codes.push((await song.request('lnqapi/message/private/send', { tmpId: content, recvId, content, type: 0 })).code)
  // The second and third message describe danger and get through; the question about love and the
  // thanks are refused.
  expect(codes).toEqual([500, 200, 200, 500])
  await vi.advanceTimersByTimeAsync(3000)
  const history = (await song.request('lnqapi/message/private/history', { friendId: recvId, page: 1, size: 9 })).data
  const answers = history.filter(({ sendId }: { sendId: string }) => sendId === recvId)
  // Both answers must be there, in either order. The `s` flag lets the dots match line breaks
  // within the answers.
  expect(answers.map(({ content }: { content: string }) => content).join()).toMatch(/12356.*12338|12338.*12356/s)
})

test('a conversation stays readable after the other user has closed their account', async () => {
  const { su, song } = users
  // Song's account is gone from here on, so tests that need it have to come earlier.
  expect(await song.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  const friendId = song.map.lnqUserId
  const friends = (await su.request('lnqapi/friend/list')).data
  expect(friends.find(({ id }: { id: string }) => id === friendId)).toMatchObject({ nickName: '已注销用户' })
  expect((await su.request('lnqapi/message/private/history', { friendId, page: 1, size: 1 })).data).toHaveLength(1)
  for (const path of ['baseInfo', 'userInfo'])
    expect((await su.request(`lnqapi/user/${path}`, { userId: friendId })).data).toMatchObject({
      nickName: '已注销用户',
    })
})
