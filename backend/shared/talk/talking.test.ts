/*
 * Runs comments, the staff thread, assistants and conversations against backends that are opened
 * anew before each test and closed after it. Some tests call the stores directly, others send
 * through a socket and read what comes back from its `frames` array. Timers and the date stand
 * still until a test advances them, so waits of a minute or an hour take no real time. Limits are
 * checked from both sides: what is still accepted, and what is refused or dropped beyond that.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { businessTalk } from '../../frs/chat'
import { datingChats } from '../../lnq/chat'
import { servicesTalk } from '../../vq/chat'
import { seededPerson } from '../../seed/people'
import { openBackends } from '../../testing'
import { visiblePhone } from '../person/phone-numbers'
import { addPerson, userIdIn } from '../request/people'
import { aiSocket, questionsIn, topicOf } from './ai'
import { comments } from './comments'
import { mayNotifyOfComment } from './notices'
import { talk } from './talk'
import { thread } from './thread'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // `performance` is left out on purpose of this list: the test of `topicOf` measures real time
  // with it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

test('a comment is deleted with its replies, by its author or the owner of the record', () => {
  const [owner, writer, other] = [1, 2, 3].map(seededPerson)
  const under = comments('test')
  const ownerOf = (targetId: string) => (targetId === '7' ? owner.id : other.id)
  const first = under.add(writer, '7', ' 写得真好 ')
  under.add(other, '7', '同感', first.id)
  // The answered comment has the target "test 7" and the new one would get "test 8", so `add`
  // refuses it.
  expect(() => under.add(other, '8', '同感', first.id)).toThrow()
  expect(under.list('7', {}).map(({ text }) => text)).toEqual(['写得真好'])
  // `other` wrote only the reply. The first comment belongs to `writer`, and record 7 to `owner`.
  expect(() => under.remove(other, first.id, ownerOf)).toThrow()
  expect(under.count('7')).toBe(2)
  under.remove(owner, first.id, ownerOf)
  expect(under.count('7')).toBe(0)
})

test('the staff answers several messages once', async () => {
  const feedback = thread('feedback')
  const su = seededPerson(2)
  feedback.send(su, { text: '地图打不开' })
  feedback.send(su, { picture: '/uploads/1.jpg' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(feedback.list(su.id).map(({ fromStaff }) => fromStaff)).toEqual([false, false, true])
})

test.each([
  [['在吗', '师傅走了，家里煤气味很重，孩子头晕想吐'], '120'],
  [['不想活了'], '12356'],
  [['上门的师傅猥亵我'], '110'],
])('the staff tells people in danger at once whom to call: %s', async (messages, number) => {
  const feedback = thread('feedback')
  const su = seededPerson(2)
  for (const text of messages) feedback.send(su, { text })
  await vi.advanceTimersByTimeAsync(100)
  // The urgent answer must be there after 100 ms. The minute that follows must not add a second
  // one, hence one text more than was sent.
  expect(feedback.list(su.id).at(-1)!.text).toContain(number)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(feedback.list(su.id)).toHaveLength(messages.length + 1)
})

test('for an hour after help, the staff answers vague messages with the same help', async () => {
  const feedback = thread('feedback')
  const su = seededPerson(2)
  for (const text of ['厨房着火了', '我被困住了', '打不通']) {
    feedback.send(su, { text })
    await vi.advanceTimersByTimeAsync(100)
  }
  await vi.advanceTimersByTimeAsync(3600_000)
  feedback.send(su, { text: '打不通' })
  await vi.advanceTimersByTimeAsync(60_000)
  // Keeps only the staff's texts: the empty array for a user's message vanishes when flattened.
  const [first, ...later] = feedback.list(su.id).flatMap(({ fromStaff, text }) => (fromStaff ? text : []))
  expect(first).toContain('着火了，请马上离开')
  expect(later).toEqual([first, first, expect.not.stringContaining('着火')])
})

test('assistants tell people in need whom to call, whatever they are made for', async () => {
  aiSocket(
    '/test/ai',
    () => '没有把握',
    (question) => (question.includes('造句') ? '这道题的答案' : undefined),
  )
  // All questions share one session, so the order of the rows matters: "还有什么办法" names no danger
  // itself and gets its answer from the question before it.
  const { send, frames } = backends.open('test/ai', (await backends.logIn(2)).token)
  const answers = [
    ['奶奶叫不醒了', '请现在就拨打 120'],
    ['还有什么办法', '请现在就拨打 120'],
    ['另外我胸口很痛', '请现在就拨打 120'],
    ['再也不想活了', '12356'],
    ['冰箱有臭味', '没有把握'],
    ['奶奶叫不醒了。' + '我很着急'.repeat(300), '请现在就拨打 120'],
    ['用“奶奶叫不醒了”造句', '这道题的答案'],
  ]
  for (const [str, part] of answers) {
    // Empties the array in place, as the socket goes on filling this same one. Otherwise the
    // previous answer could satisfy the check.
    frames.length = 0
    send({ str, sessionId: '7' })
    const answer = () => frames.map(({ output }) => output?.choices[0].message.content).join('')
    await vi.waitFor(() => expect(answer()).toContain(part))
  }
})

test('only a whole text asks for another answer to the last question', () => {
  const last = '给妈妈的生日祝福'
  for (const request of ['换一个', '再来一个吧', '换个说法', '重新写', '再短一点', '还有吗？'])
    expect(topicOf(request, ['你好', last]), request).toBe(last)
  // Several of these begin like the requests above but ask something of their own, so they must
  // come back unchanged.
  for (const question of ['换手机号', '再见', '重新登录', '还有货吗', '另外我胸口很痛', '再也不想活了'])
    expect(topicOf(question, [last])).toBe(question)
  const startedAt = performance.now()
  // 1002 characters that look like a request up to the last one. A pattern that backtracks badly
  // would take far too long here.
  topicOf('再' + '一点'.repeat(500) + '钱', [])
  expect(performance.now() - startedAt).toBeLessThan(100)
})

test("many questions to an assistant don't fill the memory", async () => {
  let remembered: string[] = []
  aiSocket('/test/ai', ({ turns }) => ((remembered = questionsIn(turns)), ''))
  const line = backends.open('test/ai', (await backends.logIn(2)).token)
  // The long questions alone add up to 150 × 5000 = 750,000 characters, far above the limit
  // checked below.
  for (let question = 0; question < 150; question++) {
    line.send({ str: '长'.repeat(5000), sessionId: '7' })
    line.send({ str: String(question), sessionId: '7' })
    await null
  }
  expect(remembered.join('').length).toBeLessThan(100_000)
})

test('writing shares the phone number in the services, but not in the dating and business mini-apps', () => {
  const [writer, reader] = ['13600000001', '13600000002'].map((phone) => addPerson({ phone }))
  const write = (talk: typeof datingChats | typeof businessTalk | typeof servicesTalk) =>
    talk.add(talk.session(writer, 1, userIdIn('lnq', reader.id), 1), { content: '你好' })
  write(datingChats)
  write(businessTalk)
  expect(visiblePhone(reader.id, writer.id)).toBe('')
  write(servicesTalk)
  // Sharing goes one way: the reader sees the writer's number, but not the reverse.
  expect([visiblePhone(reader.id, writer.id), visiblePhone(writer.id, reader.id)]).toEqual([writer.phone, ''])
})

test('the number of unanswered conversations is limited, and opening one notifies nobody', async () => {
  const { token, request } = await backends.logIn(16)
  const [writer, reader, other] = [16, 3, 1].map(seededPerson)
  const about = (subject: number) => servicesTalk.session(writer, 5, userIdIn('vq', reader.id), 3, String(subject))
  // All 12 can be opened, because the limit of 10 counts only conversations with a message, and
  // these have none yet.
  const begun = Array.from({ length: 12 }, (_, subject) => about(subject))
  const taken = begun.map(({ sessionId }) => {
    const path = `vaxi-api/vqapp/websocket/chatLog/${userIdIn('vq', writer.id)}/${sessionId}`
    const { frames, send } = backends.open(path, token)
    send({ flag: 0, content: '在招吗？' })
    // A refused message gets no frame at all. The last frame is then still one from opening the
    // socket, which has no `content`.
    return frames.at(-1).content
  })
  expect(taken).toEqual([...Array(10).fill('在招吗？'), undefined, undefined])
  // Conversation 11 exists but is empty, and 12 would be new: both meet the limit. Conversation 9
  // has a message, so `session` returns it before counting.
  for (const subject of [11, 12]) expect(() => about(subject)).toThrow('对方还没有回复您，请耐心等待')
  expect(about(9).id).toBe(begun[9].id)
  // One answer leaves 9 unanswered conversations, which makes room for another.
  servicesTalk.add(servicesTalk.participantIn(reader, begun[0].sessionId), { content: '你好' })
  expect(about(12).operationId).toBe('12')
  const long = { fromType: 5, toType: 3, toMemberId: userIdIn('vq', other.id), operationId: 'x'.repeat(100_000) }
  expect(await request('GET vqapp/chat/getSession', long)).toMatchObject({ code: 500 })

  const heard = Array.from({ length: 30 }, () => mayNotifyOfComment(writer.id, reader.id))
  expect([heard.filter(Boolean).length, mayNotifyOfComment(other.id, reader.id)]).toEqual([20, true])
})

test('many messages refresh equal lists together, and once more after the last one', async () => {
  const [me, peer] = [16, 3].map(seededPerson)
  let computed = 0
  const { session } = talk({
    area: 'vq',
    root: '/test/',
    objectType: 9,
    message: ({ content }) => ({ content }) as never,
    row: ({ last }) => (computed++, { content: last.content }) as never,
  })
  const { sessionId } = session(me, 5, userIdIn('vq', peer.id), 3)
  const { token, request } = await backends.logIn(16)
  const id = userIdIn('vq', me.id)
  // The mini-app's own list and the host app's list, where 0 stands for all roles. With 10 sockets
  // each, 20 lists show the same conversation.
  const paths = [`test/chatList/${id}/5/3`, `vaxi-api/vjapp/ws/chatList/${me.phone}/5/0/9`]
  const lists = paths.flatMap((path) => Array.from({ length: 10 }, () => backends.open(path, token)))
  const { send } = backends.open(`test/chatLog/${id}/${sessionId}`, token)
  for (let message = 1; message <= 50; message++) {
    send({ content: `第${message}条` })
    await request('GET vj/api/chat/refreshChatList', { phone: me.phone, objectType: 9, myType: 5, yourType: 0 })
    await vi.advanceTimersByTimeAsync(20)
  }
  await vi.advanceTimersByTimeAsync(1000)
  expect(lists.map(({ frames }) => frames.at(-1)[0]?.content)).toEqual(Array(20).fill('第50条'))
  // Computing every list for every message would take at least 20 × 50 = 1000 calls of `row`.
  expect(computed).toBeLessThan(12)
})
