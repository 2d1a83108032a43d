/*
 * Tests relatives, their chats, groups, invitations and push messages through the same requests
 * and sockets that clients use. Before each test, new backends are opened and four users log in:
 * lin is connected with ye and su, while the stranger starts without a connection to them. A few
 * tests call backend functions directly to set up relatives, phone numbers or many messages
 * quickly.
 */
import type { FamilyConversation } from 'contract/kvr/chat'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { findPerson, people } from '../shared/request/people'
import { cpuTimeOf, openBackends } from '../testing'
import { addMessage } from './conversations'
import { makeRelatives } from './relatives'

type Caller = Awaited<ReturnType<ReturnType<typeof openBackends>['logIn']>>

let backends: ReturnType<typeof openBackends>
let [lin, ye, su, stranger] = [] as Caller[]
beforeEach(async () => {
  // Fakes just timeouts and the clock, so tests can jump ahead in time while other scheduling
  // stays real. This comes before opening the backends, so that what they schedule uses the fake
  // clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
  ;[lin, ye, su, stranger] = await Promise.all([1, 12, 2, 16].map(backends.logIn))
})
afterEach(() => {
  // Closes the backends while the timers are still fake, because timeouts created with the fake
  // functions have to be cleared with them too.
  backends.app.close()
  vi.useRealTimers()
})

/**
 * This is the id that clients see. Functions called directly, such as `makeRelatives`, need the
 * internal id, which `findPerson` gets from this one.
 */
const idOf = ({ map }: Caller) => map.xwUserId as string
/**
 * Passing another user's `id` with the caller's own token makes it possible to test that the
 * address of a socket must fit its token.
 */
const socketOf = (caller: Caller, id = idOf(caller)) => backends.open(`vaxi-api/qpapi/chat/${id}`, caller.token)
/**
 * `to` holds the receiver or the group. As it is spread last, a test can also add fields such as a
 * false `senderId`.
 */
const textMessage = (words: string, messageId: string, to: object) => ({
  messageId,
  type: 'text',
  payload: { text: words },
  timestamp: 1,
  status: 'success',
  ...to,
})
async function countUnread(caller: Caller, from: Caller): Promise<number> {
  const conversations: FamilyConversation[] = await caller.request('qpapi/chat/getUserConversationList')
  // Fails if there is no conversation with this user, so a missing conversation can't pass as zero
  // unread messages.
  return conversations.find(({ id }) => id === idOf(from))!.unreadNum
}

test('a message has the sender of its socket, is stored once, and only reaches relatives', async () => {
  const [linSocket, yeSocket, strangerSocket] = [socketOf(lin), socketOf(ye), socketOf(stranger)]
  expect(socketOf(stranger, idOf(lin)).refused).toBe(true)
  // The sample data may already have unread messages, so the test compares with this number
  // instead of expecting 1.
  const before = await countUnread(ye, lin)
  // Claims to be from su although lin's socket sends it. The frame that ye gets must name lin.
  const message = textMessage('到家了吗？', 'a', { receiverId: idOf(ye), senderId: idOf(su) })
  linSocket.send(message)
  // Sends the same `messageId` again, as a client does when it retries. It must neither reach ye a
  // second time nor raise the unread count.
  linSocket.send(message)
  // For arrays, `toMatchObject` also compares the length, so this proves that exactly one frame
  // arrived.
  expect(yeSocket.frames).toMatchObject([{ payload: { text: '到家了吗？' }, senderId: idOf(lin), status: 'success' }])
  expect(await countUnread(ye, lin)).toBe(before + 1)
  // Private chats are marked as read with the text "null" as the group id, not with a null value.
  await ye.request('qpapi/chat/readMessage', { receiverId: idOf(lin), groupId: 'null' })
  expect(await countUnread(ye, lin)).toBe(0)

  strangerSocket.send(textMessage('在吗', 'b', { receiverId: idOf(lin) }))
  // The sender learns about the failure from a frame with the same `messageId`, and lin must get
  // nothing.
  expect(strangerSocket.frames).toMatchObject([{ messageId: 'b', status: 'fail' }])
  expect(linSocket.frames.filter(({ messageId }) => messageId === 'b')).toEqual([])
})

test('only the sender can recall a message, within three minutes, and then nobody else can read it', async () => {
  const [linSocket, yeSocket] = [socketOf(lin), socketOf(ye)]
  const history = async () => {
    const { data } = await ye.request('qpapi/chat/privateHistory', {
      friendId: idOf(lin),
      lastTimestamp: '',
      limit: 10,
    })
    // The last entry is the newest message, which is the one that the test has just sent.
    return data.at(-1)
  }
  linSocket.send(textMessage('打错了', 'a', { receiverId: idOf(ye) }))
  // The message belongs to lin, so this attempt by ye must leave it as it was.
  yeSocket.send({ action: 'recall', messageId: 'a' })
  expect(await history()).toMatchObject({ recalled: false })
  linSocket.send({ action: 'recall', messageId: 'a' })
  expect(yeSocket.frames.at(-1)).toMatchObject({ action: 'recall', messageId: 'a' })
  // The entry stays in the history, but its text must be emptied on the server and not just hidden
  // by a flag.
  expect(await history()).toMatchObject({ recalled: true, payload: { text: '' } })

  linSocket.send(textMessage('留着', 'b', { receiverId: idOf(ye) }))
  // 200 seconds are more than the three minutes (180 seconds) in which a recall is possible.
  vi.advanceTimersByTime(200_000)
  linSocket.send({ action: 'recall', messageId: 'b' })
  expect(linSocket.frames.at(-1)).toMatchObject({ messageId: 'b', recalled: false })
})

test('only members can write in a group, and only its owner can remove members', async () => {
  const groupsOf = async (caller: Caller) => (await caller.request('qpapi/qinyouqun/searchByUserId', {})).data
  const before = (await groupsOf(lin)).length
  const list = JSON.stringify([idOf(ye), idOf(su)])
  await lin.request('qpapi/qinyouqun/createQun', { userid: '', list })
  // Expects the new group at the front of the list. The remaining groups must be as many as
  // before, so exactly one was added.
  const [{ id: groupId }, ...others] = await groupsOf(lin)
  expect(others).toHaveLength(before)

  const [linSocket, yeSocket, strangerSocket] = [socketOf(lin), socketOf(ye), socketOf(stranger)]
  yeSocket.send(textMessage('大家好', 'a', { groupId }))
  strangerSocket.send(textMessage('大家好', 'b', { groupId }))
  // A single frame from ye also shows that the stranger's message, sent right after it, didn't get
  // through.
  expect(linSocket.frames).toMatchObject([{ groupId, senderData: { name: '叶小满' } }])
  // A refused request doesn't throw here. It resolves to an answer with a code, which the tests
  // check.
  expect(await stranger.request('qpapi/chat/history', { groupId, last: 0 })).toMatchObject({ code: 400 })

  // Refused, because another user's message already has the id "a". Phones would show this one in its place.
  linSocket.send(textMessage('散了吧', 'a', { groupId }))
  // Ids are unique across conversations: the id from the group is refused in a private chat as
  // well.
  linSocket.send(textMessage('散了吧', 'a', { receiverId: idOf(ye) }))
  expect(linSocket.frames.slice(-2)).toMatchObject([{ status: 'fail' }, { status: 'fail' }])
  // The last frame that ye has is still the own message from the group, so neither of the refused
  // ones was delivered.
  expect(yeSocket.frames.at(-1)).toMatchObject({ payload: { text: '大家好' } })

  const leave = (caller: Caller, who: Caller) =>
    caller.request('qpapi/qinyouqun/deleteByUser', { userId: idOf(who), qunId: groupId })
  // Members can't remove each other, while the owner's request in the next step succeeds.
  expect(await leave(ye, su)).toMatchObject({ code: 400 })
  expect(await leave(lin, ye)).toMatchObject({ code: 200 })
  // The socket was opened before the removal and is still open, so membership has to be checked
  // for each message and not just on connecting.
  yeSocket.send(textMessage('还在吗', 'c', { groupId }))
  expect(yeSocket.frames.at(-1)).toMatchObject({ messageId: 'c', status: 'fail' })
  // When the owner leaves this way, the group is gone for the others too: su was never removed but
  // no longer sees it. Deleting the owner's account has a different result, which another test
  // covers.
  await leave(lin, lin)
  expect(await groupsOf(su)).not.toContainEqual(expect.objectContaining({ id: groupId }))
})

test('new members of a group only get the messages since they joined', async () => {
  await lin.request('qpapi/qinyouqun/createQun', { userid: '', list: JSON.stringify([idOf(ye)]) })
  const [{ id: groupId }] = (await lin.request('qpapi/qinyouqun/searchByUserId', {})).data
  const linSocket = socketOf(lin)
  // Uses the text as the message id too, so texts within a test have to differ.
  const write = (text: string) => linSocket.send(textMessage(text, text, { groupId }))
  write('给婉清准备个惊喜')
  // Puts a clear gap between the first message and the moment su joins, as the two would otherwise
  // have the same time on the fake clock.
  vi.advanceTimersByTime(60_000)
  await lin.request('qpapi/qinyouqun/addQunUser', { userId: JSON.stringify([idOf(su)]), qunId: groupId })
  write('欢迎婉清')
  const textsFor = async (caller: Caller) => {
    const { data } = await caller.request('qpapi/chat/history', { groupId, last: 0 })
    return data.map(({ payload }: { payload: { text: string } }) => payload.text)
  }
  expect(await textsFor(su)).toEqual(['欢迎婉清'])
  // Someone who was there from the start still gets both messages, so the limit depends on the
  // member and not on the group.
  expect(await textsFor(ye)).toEqual(['给婉清准备个惊喜', '欢迎婉清'])
})

test('two users who invite each other become relatives, and an invitation can be answered once', async () => {
  const invite = (from: Caller, to: Caller) => from.request('qpapi/invite/addInvite', { beInviteUser: idOf(to) })
  const areRelatives = async () =>
    (await su.request('qpapi/invite/searchByUserId1OrUserId2', { beUserid: idOf(stranger) })).code === 200
  // Refused because su hasn't found the stranger by phone number yet. After the search in the next
  // step, the same invitation works.
  expect(await invite(su, stranger)).toMatchObject({ code: 400 })
  await su.request('qpapi/user/queryUser', { condition: '13800000016' })
  const loadVisibleNumber = async () => {
    const { data } = await su.request('qpapi/user/queryFamilyDetails', { userId: idOf(stranger) })
    return data.account
  }
  const { id: strangerId } = findPerson(idOf(stranger))!
  people.change(strangerId, { phone: '13700000016' })
  // The number has changed since the search, but su still sees the one that was used to find the
  // stranger.
  expect(await loadVisibleNumber()).toBe('13800000016')
  // Links a phone to the stranger's account before the invitation, so that its push message has
  // somewhere to go.
  await stranger.request('vj/realTimeArea/add', { cid: 'phone of stranger' })
  const { frames: pushMessages } = backends.open('phone/inbox', '', 'phone of stranger')
  expect(await invite(su, stranger)).toMatchObject({ code: 200 })
  const [{ id }] = (await stranger.request('qpapi/invite/searchList', {})).data
  const answer = (caller: Caller, state: number) => caller.request('qpapi/invite/updateInvite', { id, state })
  // The inviting user can't accept on behalf of the invited one.
  expect(await answer(su, 1)).toMatchObject({ code: 400 })
  expect(pushMessages).toMatchObject([{ title: '亲友邀请', about: id }])
  // State 2 declines and state 1 accepts. An answer also takes the push message off the phone,
  // which the frame with `over` and the same `about` shows.
  expect(await answer(stranger, 2)).toMatchObject({ code: 200 })
  expect(pushMessages.slice(1)).toEqual([{ kind: 'over', about: id }])
  // Accepting after declining is refused too, so the first answer is final.
  expect(await answer(stranger, 1)).toMatchObject({ code: 400 })
  expect(await areRelatives()).toBe(false)
  await invite(su, stranger)
  // The stranger never searched for su and doesn't answer the invitation. Inviting back has to be
  // enough to connect the two.
  await invite(stranger, su)
  expect(await areRelatives()).toBe(true)
  // Relatives see the current number instead of the one from the search.
  expect(await loadVisibleNumber()).toBe('13700000016')
  people.change(strangerId, { phone: '13800000016' })
})

test("when a group's owner deletes the account, it gets a new one", async () => {
  // Connects the two directly, since invitations aren't the subject of this test.
  makeRelatives(findPerson(idOf(stranger))!.id, findPerson(idOf(su))!.id)
  await stranger.request('qpapi/qinyouqun/createQun', { userid: '', list: JSON.stringify([idOf(su)]) })
  const [{ id: qunId }] = (await su.request('qpapi/qinyouqun/searchByUserId', {})).data
  // Renaming serves as the probe for ownership: it is refused while su is a plain member and works
  // once su has become the owner.
  const rename = () => su.request('qpapi/qinyouqun/updateQunName', { qunId, qunName: '家人' })
  expect(await rename()).toMatchObject({ code: 400 })
  // With `cancel` set to 1, this closes the account instead of just logging out.
  await stranger.request('vj/logout', { cancel: 1 })
  expect(await rename()).toMatchObject({ code: 200 })
})

test('messages of a relative who has closed the account can still be read', async () => {
  makeRelatives(findPerson(idOf(stranger))!.id, findPerson(idOf(su))!.id)
  socketOf(stranger).send(textMessage('保重', 'a', { receiverId: idOf(su) }))
  await stranger.request('vj/logout', { cancel: 1 })
  // The conversation must still be listed after its other side is gone, otherwise the count would
  // fail.
  expect(await countUnread(su, stranger)).toBe(1)
  const { data } = await su.request('qpapi/chat/privateHistory', { friendId: idOf(stranger), lastTimestamp: '' })
  expect(data).toMatchObject([{ payload: { text: '保重' } }])
  await su.request('qpapi/chat/readMessage', { receiverId: idOf(stranger), groupId: 'null' })
  expect(await countUnread(su, stranger)).toBe(0)
})

test("users can't find out the owners of phone numbers by trying them", async () => {
  // Goes through the numbers ending in 01 to 15. The stranger's own number ends in 16, so no
  // search is refused for finding oneself.
  const find = (n: number) => stranger.request('qpapi/user/queryUser', { condition: String(13800000001 + (n % 15)) })
  for (let n = 0; n < 50; n++) expect(await find(n)).toMatchObject({ code: 200 })
  // The number was already found in the loop, so the limit of 50 counts searches and not different
  // numbers.
  expect(await find(0)).toMatchObject({ msg: '今天查询次数过多，请明天再试' })
})

test('messages arrive as push messages, also while the mini-app is open', async () => {
  const pushMessages: { kind: string; about?: string }[] = []
  // Stands in for the connection of a phone and records what it is sent. The other two methods are
  // there because the app expects them.
  const inbox = { send: (text: string) => pushMessages.push(JSON.parse(text)), ping() {}, close() {} }
  backends.app.connect('/phone/inbox', '', 'phone-of-ye', inbox)
  await ye.request('vj/realTimeArea/add', { cid: 'phone-of-ye' })
  // Clears unread messages from the sample data, so the pushes below result from this test's
  // messages alone. Emptying the array in the next step drops what has arrived so far while the
  // inbox keeps writing to the same array.
  await ye.request('qpapi/chat/readMessage', { receiverId: idOf(lin), groupId: 'null' })
  pushMessages.length = 0
  const linSocket = socketOf(lin)
  linSocket.send(textMessage('到家了吗？', 'a', { receiverId: idOf(ye) }))
  // From here on ye has the chat open, and the second message must still arrive as a push message.
  socketOf(ye)
  linSocket.send(textMessage('在吗', 'b', { receiverId: idOf(ye) }))
  expect(pushMessages).toMatchObject([
    { title: '林知远', text: '到家了吗？', payload: { type: '15', author: idOf(lin) } },
    { text: '在吗' },
  ])
  // The newest unread message takes the place of a withdrawn one.
  linSocket.send({ action: 'recall', messageId: 'b' })
  expect(pushMessages.at(-1)).toMatchObject({ title: '林知远', text: '到家了吗？', about: pushMessages[1].about })
  linSocket.send({ action: 'recall', messageId: 'a' })
  // No unread message is left to show, so the push message itself is withdrawn.
  expect(pushMessages.at(-1)).toEqual({ kind: 'over', about: pushMessages[1].about })

  // In groups, only the first unread message on a phone is one.
  await lin.request('qpapi/qinyouqun/createQun', { userid: '', list: JSON.stringify([idOf(ye)]) })
  const [{ id: groupId }] = (await lin.request('qpapi/qinyouqun/searchByUserId', {})).data
  const write = (text: string) => linSocket.send(textMessage(text, text, { groupId }))
  pushMessages.length = 0
  write('周末回家吗')
  write('我带菜')
  // Reading resets the group for this member, so 几点到 counts as a first unread message again, while
  // 路上小心 doesn't.
  await ye.request('qpapi/chat/readMessage', { receiverId: '', groupId })
  write('几点到')
  write('路上小心')
  const texts = pushMessages.filter(({ kind }) => kind === 'push')
  expect(texts).toMatchObject([{ text: '周末回家吗' }, { text: '几点到' }])
  await lin.request('qpapi/qinyouqun/deleteByUser', { qunId: groupId, userId: idOf(ye) })
  // A removed member can't open the group any more, so its push message has to disappear from the
  // phone.
  expect(pushMessages.at(-1)).toMatchObject({ kind: 'over' })
})

test('writing to a group stays fast if a member never reads it, and this member keeps one push message', async () => {
  const pushMessages: { text: string }[] = []
  const inbox = { send: (text: string) => pushMessages.push(JSON.parse(text)), ping() {}, close() {} }
  backends.app.connect('/phone/inbox', '', 'phone-of-ye', inbox)
  await ye.request('vj/realTimeArea/add', { cid: 'phone-of-ye' })
  await lin.request('qpapi/qinyouqun/createQun', { userid: '', list: JSON.stringify([idOf(ye)]) })
  const [{ id: groupId }] = (await lin.request('qpapi/qinyouqun/searchByUserId', {})).data
  const linSocket = socketOf(lin)
  linSocket.send(textMessage('周末回家吗', 'first', { groupId }))
  const { id: linId } = findPerson(idOf(lin))!
  // Adds 5000 unread messages without going through a socket. A send or recall that went through
  // all of them would show in the measurement.
  for (let n = 0; n < 5000; n++) addMessage(groupId, linId, { type: 'text', payload: { text: '好' } })
  // Measures CPU time, as the faked clock doesn't move during the loop. The limit applies to all
  // 50 rounds of sending and recalling together.
  const effort = await cpuTimeOf(async () => {
    for (let n = 0; n < 50; n++) {
      linSocket.send(textMessage('发错了', `wrong ${n}`, { groupId }))
      linSocket.send({ action: 'recall', messageId: `wrong ${n}` })
    }
  })
  // The first message remains the only push, although 5050 others followed and 50 of them were
  // recalled.
  expect(pushMessages).toMatchObject([{ text: '周末回家吗' }])
  expect(effort).toBeLessThan(400)
})

test('after an invitation by SMS and the registration, the user is asked to join the hall', async () => {
  const [{ ciTangId: id }] = (await lin.request('qpapi/ct/queryCondition', { condition: '', type: 0 })).data
  const phone = '13700000099'
  expect(await lin.request('qpapi/ct/addInviteCT', { phone, id })).toMatchObject({ msg: '发送邀请短信' })
  const loadInvitations = async (caller: Caller) => (await caller.request('POST qpapi/invite/searchList', {})).data
  // Giving the stranger the invited number replaces a registration with it. The invitation sent to
  // the number must then show up for this account.
  people.change(findPerson(idOf(stranger))!.id, { phone })
  // A second invitation, after the registration, doesn't ask again.
  expect(await lin.request('qpapi/ct/addInviteCT', { phone, id })).toMatchObject({ code: 200 })
  expect(await loadInvitations(stranger)).toMatchObject([{ type: 13, state: 0, ji_si_tang_id: id, userId: idOf(lin) }])
  expect(await loadInvitations(stranger)).toHaveLength(1)

  // Only links from managers and the creator are valid, so the link from the stranger is refused.
  const card = { phone: people.get(findPerson(idOf(su))!.id)!.phone, id }
  // Here su follows an invitation link, and `userId` names the person who is said to have sent it.
  expect(await su.request('qpapi/ct/addInviteCT', { ...card, userId: idOf(stranger) })).toMatchObject({ code: 400 })
  expect(await su.request('qpapi/ct/addInviteCT', { ...card, userId: idOf(lin) })).toMatchObject({ code: 200 })
})
