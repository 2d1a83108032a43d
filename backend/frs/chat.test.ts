/*
 * Tests business conversations from the outside: notifications, read states, who may be written to
 * first, and what remains after offers or accounts are deleted. Seeded users log in, open a
 * session by request and then talk over sockets. Periods are set directly in the tables, so that
 * drafts and expired offers can be tested without waiting. In the requests, role 1 is a boss and
 * role 2 an entrepreneur.
 */
import { expect, test } from 'vitest'
import { seededPerson } from '../seed/people'
import { openBackends } from '../testing'
import { needs, publications } from './partners'

const backends = openBackends()
/**
 * Numbers of seeded users, as `logIn` and `seededPerson` take them.
 */
const [FOUNDER, BOSS, OTHER_BOSS] = [7, 8, 1]

test('the receiver is notified of each message in the right role until they have read them', async () => {
  const { frames } = backends.open('phone/inbox', '')
  const [founder, boss] = [await backends.logIn(FOUNDER), await backends.logIn(BOSS)]
  const location = { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' }
  await boss.request('vj/realTimeArea/add', location)
  // The founder writes as an entrepreneur to a boss.
  const roles = { fromType: '2', toType: '1', toUserId: boss.map.frsUserId }
  const { sessionId } = (await founder.request('chatSession/getSession', roles)).data
  // Opens the conversation from the given user's side. Both sides share the session id, and the
  // user id in the path tells them apart.
  const open = (user: typeof boss) =>
    backends.open(`vaxi-api/websocket/chatLog/${user.map.frsUserId}/${sessionId}`, user.token)
  const founderSocket = open(founder)
  for (const content of ['您好', '方便聊聊吗？']) founderSocket.send({ flag: 1, content })
  // The level is that of the receiver, with the numbers swapped: a boss has role 1 but level 2.
  const payload = { type: '11', identityLevel: 2, author: founder.map.frsUserId }
  expect(frames).toMatchObject([
    { text: '您好', payload },
    { text: '方便聊聊吗？', payload },
  ])

  // The boss hasn't opened the conversation yet, so both messages count as unread and the list
  // shows the later one.
  const list = backends.open(`vaxi-api/websocket/chatList/${boss.map.frsUserId}/1/2`, boss.token)
  expect(list.frames[0][0]).toMatchObject({ mobile: '', isRead: 0, notReadNum: 2, flag: 1, content: '方便聊聊吗？' })
  open(boss)
  founderSocket.send({ flag: 1, content: '在的' })
  // Opening the conversation ends the earlier notifications with the first `over`. The third
  // message is announced too, then ended at once because the boss has the conversation open.
  expect(frames.slice(2)).toMatchObject([{ kind: 'over' }, { text: '在的' }, { kind: 'over' }])
  expect((await boss.request('vj/userInfo')).data.frsIdentityLevel).toBe(2)
})

test('a message is shown as read when the other user writes before its delivery is confirmed', async () => {
  const [founder, boss] = [await backends.logIn(FOUNDER), await backends.logIn(OTHER_BOSS)]
  const roles = { fromType: '2', toType: '1', toUserId: boss.map.frsUserId }
  const { sessionId } = (await founder.request('chatSession/getSession', roles)).data
  const pathOf = (user: typeof boss) => `vaxi-api/websocket/chatLog/${user.map.frsUserId}/${sessionId}`
  const founderSocket = backends.open(pathOf(founder), founder.token)
  // Takes every call and does nothing, so this side never confirms a delivery.
  const slowPeer = { send() {}, ping() {}, close() {} }
  const bossSocket = backends.app.connect('/' + pathOf(boss), boss.token, 'slow', slowPeer)!

  founderSocket.send({ flag: 1, content: '到了吗？' })
  expect(founderSocket.frames.at(-1)).toMatchObject({ content: '到了吗？', isRead: 0 })
  // Passes in a frame as if the boss had sent it. Writing an answer implies having read what came
  // before.
  bossSocket.message(JSON.stringify({ flag: 1, content: '我到了' }))
  // The message is sent to the founder again with its new state, so the last frame with this text
  // counts.
  expect(founderSocket.frames.findLast(({ content }) => content === '到了吗？').isRead).toBe(1)
})

test('users can only write first to bosses with a need and entrepreneurs with a publication, also expired ones', async () => {
  const stranger = await backends.logIn(12)
  // Lets the stranger ask for a conversation with `user` in the role `toType`, taking the opposite
  // role for the stranger.
  const openChat = async (user: number, toType: string) => {
    const { map } = await backends.logIn(user)
    const roles = { fromType: toType === '1' ? '2' : '1', toType, toUserId: map.frsUserId }
    return stranger.request('chatSession/getSession', roles)
  }
  // Sets the same end for all needs of the boss and all publications of the founder.
  const setPaidUntil = (paidUntil: number) => {
    for (const { id } of needs.find({ personId: seededPerson(BOSS).id })) needs.change(id, { paidUntil })
    for (const { id } of publications.find({ personId: seededPerson(FOUNDER).id }))
      publications.change(id, { paidUntil })
  }
  const refused = { msg: '对方目前不接受新的联系' }
  // Drafts that were never published are no offers.
  setPaidUntil(0)
  expect([await openChat(BOSS, '1'), await openChat(FOUNDER, '2')]).toMatchObject([refused, refused])
  // One millisecond after the epoch is long expired, but unlike 0 it shows that the offer was once
  // paid.
  setPaidUntil(1)
  expect([await openChat(BOSS, '1'), await openChat(FOUNDER, '2')]).toMatchObject([{ code: 0 }, { code: 0 }])
  // With the roles swapped, both are refused: the boss has no publication to offer and the founder
  // no need.
  expect([await openChat(BOSS, '2'), await openChat(FOUNDER, '1')]).toMatchObject([refused, refused])
})

test('entrepreneurs who have deleted their last offer still get the conversations with bosses', async () => {
  const founder = await backends.logIn(FOUNDER)
  const offers = (await founder.request('GET api/entrepreneur/page')).data.list as { id: string }[]
  for (const { id: ids } of offers) await founder.request(`DELETE api/entrepreneur`, { ids })
  // The level in the business area drops to 0 with the last offer, while the one for the host
  // below must stay.
  expect((await founder.request('api/vaxi/user/getInfo')).data.identityLevel).toBe(0)
  // The host only asks for these conversations if the level is 1.
  expect((await founder.request('vj/userInfo')).data.frsIdentityLevel).toBe(1)
})

test('users can report somebody who has deleted the account after a conversation', async () => {
  const [boss, swindler] = [await backends.logIn(BOSS), await backends.logIn(16)]
  const { frsUserId: reportUserId } = swindler.map
  const roles = { fromType: '2', toType: '1', toUserId: boss.map.frsUserId }
  const { sessionId } = (await swindler.request('chatSession/getSession', roles)).data
  const chat = backends.open(`vaxi-api/websocket/chatLog/${reportUserId}/${sessionId}`, swindler.token)
  chat.send({ flag: 1, content: '先转一笔定金，我就入股' })
  // `cancel` deletes the account instead of just ending the login.
  await swindler.request('vj/logout', { cancel: 1 })
  const report = { type: 2, publishType: 4, reportUserId, reasonName: '诈骗信息', message: '收了钱就注销', img: '' }
  expect(await boss.request('POST vaxicomplaint', report)).toMatchObject({ code: 0 })
  const stranger = await backends.logIn(OTHER_BOSS)
  // The same report fails for somebody who never had a conversation with the deleted user.
  expect(await stranger.request('POST vaxicomplaint', report)).toMatchObject({ msg: '举报对象不存在' })
})
