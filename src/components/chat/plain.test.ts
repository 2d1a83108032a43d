/*
 * Runs the chat pages, and below them `chatLogSocket` and `aiStream`, against a stub backend that
 * echoes each message as the real ones do, with changed texts, late frames or no echo at all.
 * Tests set up a situation, let time pass with `flush`, and compare the screen, the frames in
 * `sent` and the bodies in `requests`. The two conversations live as long as the module: what one
 * test sends is history for the next, so the order of the tests matters.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { expireSession } from '@/common/session'
import { currentPage, navigateTo } from '@/platform/navigation'
import { BASE_URL } from '@/utils/base-url'
import { back, flush, openApp, screenText, tap, type, valueOf, withLateFrames } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'
import { aiStream } from './aiStream'
import { chatLogSocket } from './chatLogSocket'

/** How the backend changes some texts. */
const changedTexts: Record<string, string> = {
  '坏蛋！': '**！',
  '1 < 2 & 3': '1 &lt; 2 &amp; 3',
  '&amp;lt;': '&amp;amp;lt;',
  '看https://a.cn/b?c=1，好': '看/b?c=1，好',
  '5*3': '5x3',
}
/** A minimal backend for a conversation. It stores `empty` instead of empty texts. */
function fakeConversation(empty: null | undefined) {
  // `messages` is the history that a new connection receives. `sent` holds the raw frames from the
  // app, including those that get no echo.
  const [messages, sent]: object[][] = [[], []]
  let send: (frame: unknown) => void
  const say = (message: object) => {
    const fields = Object.entries(message).map(([name, value]) => [
      name,
      value === '' ? empty : (changedTexts[value] ?? value),
    ])
    // Ids count up from 1 in the order of storing, so tests can refer to a message by its
    // position. The fields come last and would replace the id.
    messages.push({ id: messages.length + 1, time1: Date.now(), ...Object.fromEntries(fields) })
    send(messages.at(-1))
  }
  return {
    sent,
    say,
    // Reaches only the open connection. Unlike `say`, it stores nothing, so a later opening
    // doesn't repeat the notice.
    tell: (notice: object) => send(notice),
    open(out: typeof send) {
      send = out
      // Some backends send no frame for an empty conversation.
      if (messages.length) send(messages)
      return (frame: object) => {
        sent.push(frame)
        // A frame with an id gets no echo, as it isn't a new message. Both sender fields are set
        // because one conversation reads `fromMemberId` and the other `fromUserId`.
        if (!isLosingMessages && !('id' in frame)) say({ ...frame, fromMemberId: ME, fromUserId: ME })
      }
    },
  }
}
const [ME, PEER] = [11, 21]
const [services, medicine] = [fakeConversation(null), fakeConversation(undefined)]
const requests: object[] = []
// Empties the array in place, since the handlers below keep pushing to this same one.
beforeEach(() => void requests.splice(0))
let answerDelay = 60_000
let isLosingMessages = false

const at = stubBackend({
  paths: {
    'POST vqapp/member/searchByMid': () => Response.json({ id: PEER, nickname: '陈经理', phone: '139' }),
    'POST vqapp/member/searchGetId': () => Response.json({ id: ME, nickname: '林晓' }),
    'GET vqapp/chat/getSession': () => ({ sessionId: 5 }),
    'GET vqapp/chat/getChatOperationInfo': () => null,
    'GET vj/api/chat/refreshChatList': (list) => void requests.push(list),
    'POST zvra/user/getInfo': ({ userId }) =>
      userId ? { id: PEER, username: 'x', zvraDoctorDetailEntity: { name: '周医生' } } : { id: ME, username: '林晓' },
    'GET zvra/chatSession/getSession': () => ({ sessionId: 6, serviceRecordId: 7, addMoney: 30 }),
    'POST zvra/chatSession/isPayAddMoney': () => 1,
    'PUT zvra/upservice/record/serviceStatus': (state) => void requests.push(state),
    'POST vqapp/member/selectMember': () => ({ id: ME }),
  },
  sockets: {
    'vqapp/websocket/chatLog/11/5': services.open,
    'zvra/websocket/chatLog/11/6': medicine.open,
    'vqapp/websocket/chatList/11/5/3': () => () => {
      // The list of chats only listens. Anything it sends would be a mistake, and it never
      // receives a frame either.
      throw new Error('Unexpected message')
    },
    'gpt-websocket': (send) => (question) => {
      // Recorded before the check for `stop`, so tests see the stop frame too, although it gets no
      // answer.
      requests.push(question)
      if (question.stop) return
      const chunk = (content: string) => ({ output: { requestId: 8, choices: [{ message: { content } }] } })
      // With the usual delay, the text comes after 60 s and the end mark after 61 s. For '失眠',
      // doctors follow after 62 s and another text after 63 s.
      setTimeout(() => send(chunk('多喝水')), answerDelay)
      setTimeout(() => send('[DONE]'), answerDelay + 1000)
      if (question.str === '失眠') {
        const data = { map: { content: '擅长失眠的医生', str: '失眠' }, list: [] }
        setTimeout(() => send({ code: 0, data }), answerDelay + 2000)
        setTimeout(() => send(chunk('早点睡')), answerDelay + 3000)
      }
    },
  },
})
const write = async (text: string, field = '发消息...') => {
  await type(field, text)
  await tap('发送')
}

test('a conversation works with a backend that only returns messages', async () => {
  const query = { author: PEER, shenfen: 5, toshenfen: 3 }
  await openApp('/pages-vq/message/privateChat', { as: 1, at, query })
  await tap('打电话')
  expect(screenText()).toContain('双方回复后才能使用')
  await write('您好')
  // Longer than the 6 s after which the outbox gives up, so a missing echo would have shown the
  // failure by now.
  await flush(7000)
  expect(screenText()).not.toContain('发送失败')
  expect(document.querySelector('textarea')!.value).toBe('')
  expect(services.sent).toEqual([{ title: '您好', content: '您好', fromMemberId: '11', toMemberId: '21', flag: 0 }])
  // `splice(0)` also empties the list, so that later checks see only newer requests.
  expect(requests.splice(0)).toEqual([{ phone: '139', objectType: '1', myType: '5', yourType: '3' }])

  // '您好' was stored as 1, so this request gets the id 2 and the user's own request below gets 3.
  services.say({ flag: 2, isAgree: 0, title: '交换微信', content: '交换微信', fromMemberId: PEER })
  services.say({ flag: 2, isAgree: 0, title: '交换微信', content: '交换微信', fromMemberId: ME })
  services.tell({ id: 99, flag: '对方标记了不合适' })
  await flush()
  expect(screenText()).toMatch(/拒绝同意.*已向对方发起交换微信请求/s)
  expect(screenText()).toContain('对方已标记不合适')
  await tap('同意')
  // Carries the id of the peer's request from above, and so changes that message instead of adding
  // one. `isAgree` is a string here but a number in the request.
  services.tell({ id: 2, flag: 2, isAgree: '1', title: 'lin', content: 'chen', fromMemberId: PEER })
  await flush(7000)
  expect(screenText()).toContain('陈经理的微信号：chen')
  await tap('交换微信')
  expect(services.sent.at(-1)).toMatchObject({ flag: 2, isAgree: 0 })
  await tap('不合适')
  await tap('确定')
  await flush(7000)
  expect(screenText()).not.toContain('发送失败')
  expect(currentPage().route).toBe('/pages/tabbar/home')
})

test('a message that is written while the conversation is loading is sent once, also if the text was sent before', async () => {
  // Earlier tests have already sent frames in this conversation, so only those after this position
  // count.
  const count = services.sent.length
  await withLateFrames(2000, async () => {
    await openApp('/pages-vq/message/privateChat', { as: 1, at, query: { author: PEER, shenfen: 5, toshenfen: 3 } })
    await write('您好')
    await flush(7000)
  })
  expect(services.sent.slice(count)).toMatchObject([{ content: '您好' }])
  expect(requests.splice(0)).toHaveLength(1)
  // One is from the previous test and one from this test. A third would mean that the message was
  // sent or shown twice.
  expect(screenText().match(/您好/g)).toHaveLength(2)
  expect(screenText()).not.toContain('发送失败')
})

test('a message arrives although another page opens before its echo', async () => {
  await openApp('/pages-vq/message/privateChat', { as: 1, at, query: { author: PEER, shenfen: 5, toshenfen: 3 } })
  await flush(1000)
  await withLateFrames(2000, async () => {
    // The echo takes 2 s, so the message is still waiting when the next page opens.
    await write('在吗')
    await navigateTo('/pages-vq/message/leavetab')
    await flush(3000)
  })
  expect(screenText()).not.toContain('发送失败')
  await back()
  expect(valueOf('发消息...')).toBe('')
})

test('a list without data is empty', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 1, at })
  // No frame ever comes for this list, so the page has to conclude from the silence that it is
  // empty.
  await flush(10_000)
  expect(screenText()).toContain('暂无消息')
})

test('a late answer is shown, and the next question continues the conversation', async () => {
  await openApp('/pages-qf/home/aidoctor', { as: 1, at })
  await flush(57_000)
  await tap('推荐医生')
  await flush(30_000)
  // Halfway through the 60 s that the answer takes. Returning to the app must not lose the
  // question.
  document.dispatchEvent(new Event('visibilitychange'))
  await flush(30_000)
  expect(screenText()).toContain('多喝水')
  await flush(1000)
  await tap('推荐医生')
  await tap('停止回答')
  const question = { str: '推荐医生', type: '1', flage: 1 }
  const stop = { str: '', type: '1', file: '', requestId: '8', stop: 'stop' }
  // The first question has no `requestId` yet. Its answer brings 8, which the second question and
  // the stop frame pass on as a string.
  expect(requests.splice(0)).toEqual([{ ...question, requestId: '' }, { ...question, requestId: '8' }, stop])
})

test('doctors are also recommended after the end of an answer, but late texts are dropped', async () => {
  await openApp('/pages-qf/home/aidoctor', { as: 1, at })
  await write('失眠', '请描述一下你想咨询的健康问题~')
  // Long enough for all four frames, the last of which comes after 63 s.
  await flush(65_000)
  expect(screenText()).toMatch(/多喝水.*擅长失眠的医生/s)
  expect(screenText()).not.toContain('早点睡')
  requests.splice(0)
})

test('a question without an answer returns to its field after three minutes', async () => {
  await openApp('/pages-qf/home/aidoctor', { as: 1, at })
  // The stub reads the delay when a question arrives, so it has to change before the text is sent.
  // Ten minutes is far beyond the limit of three, which lies between the two waits below.
  answerDelay = 600_000
  await write('头晕', '请描述一下你想咨询的健康问题~')
  await flush(175_000)
  expect(screenText()).toContain('停止回答')
  await flush(10_000)
  expect(screenText()).not.toContain('停止回答')
  expect(valueOf('请描述一下你想咨询的健康问题~')).toBe('头晕')
  // Later tests expect answers after a minute again.
  answerDelay = 60_000
})

test('a question asked offline returns to its field at once, although the socket still looks open', async () => {
  await openApp('/pages-qf/home/aidoctor', { as: 1, at })
  await flush(1000)
  // Replaced only after the socket has opened. The stubbed socket stays open, so just `onLine` and
  // the failing requests show that the phone is offline.
  const mocks = [
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false),
    vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline')),
  ]
  await write('孩子发烧', '请描述一下你想咨询的健康问题~')
  await flush(4000)
  expect(screenText()).toContain('消息发送失败，请重试')
  expect(valueOf('请描述一下你想咨询的健康问题~')).toBe('孩子发烧')
  mocks.forEach((mock) => mock.mockRestore())
})

test('only the first of two questions that are asked while connecting is sent', async () => {
  await openApp('/pages/tabbar/my', { as: 1, at })
  // Outside a component, the scope stands in for the page: stopping it runs the cleanup that
  // leaving a page would.
  const scope = effectScope()
  const stream = scope.run(() => aiStream({ url: BASE_URL.frsWs + '/vaxi-api/gpt-websocket', format: 'doctor' }))!
  const answers = [stream.ask('头疼'), stream.ask('发烧')]
  await stream.open()
  await flush(62_000)
  expect(await Promise.all(answers)).toEqual([true, false])
  expect(requests.splice(0)).toMatchObject([{ str: '头疼' }])
  scope.stop()
})

test('a text that arrives late leaves the field of a consultation', async () => {
  await openApp('/pages-qf/doctor/liaotian', { as: 1, at, query: { author: PEER, shenfen: 1, toshenfen: 2 } })
  await flush(3000)
  // The echo takes 7 s, one more than the outbox waits. The text first returns to its field as
  // unsent, and leaves it when the echo comes.
  await withLateFrames(7000, async () => {
    await write('头疼')
    await flush(6000)
    expect(valueOf('发消息...')).toBe('头疼')
    await flush(7000)
  })
  expect(valueOf('发消息...')).toBe('')
  // The late echo settles the message, so it was never sent a second time.
  expect(medicine.sent).toHaveLength(1)
})

test('a patient ends a consultation, and the doctor is asked for the refund', async () => {
  const query = { author: PEER, shenfen: 1, toshenfen: 2 }
  await openApp('/pages-qf/doctor/liaotian', { as: 1, at, query })
  await write('头疼')
  medicine.say({ flag: 1, content: '几天了？', title: '', fromUserId: PEER })
  await flush()
  expect(screenText()).toMatch(/周医生.*头疼.*几天了？/s)
  expect(screenText()).not.toContain('追加咨询费用')
  await tap('结束咨询')
  await tap('确认')
  await flush(7000)
  expect(medicine.sent.at(-1)).toEqual({ title: '', content: '', fromUserId: '11', toUserId: '21', flag: 6 })
  // The id is the `serviceRecordId` from the session, sent as a string.
  expect(requests.splice(0)).toEqual([{ serviceStatus: 2, id: '7' }])
  expect(currentPage().route).toBe('/pages/tabbar/home')

  // The same conversation with the roles swapped, so the user is now the doctor who gets the
  // notice.
  await openApp('/pages-qf/doctor/liaotian', { as: 1, at, query: { ...query, shenfen: 2, toshenfen: 1 } })
  medicine.tell({ id: 98, flag: 5, refund: 60, serviceRecordId: 7 })
  await flush()
  expect(screenText()).toContain('当前用户已结束咨询，需退回费用')
})

test('a message has arrived if its text differs only in what backends change', async () => {
  await openApp('/pages/tabbar/my', { as: 1, at })
  const scope = effectScope()
  const log = scope.run(() => chatLogSocket({ area: 'vq', peer: String(PEER), myType: 5, yourType: 3 }))!
  log.open()
  await flush(4000)
  const outcomes = []
  for (const text of Object.keys(changedTexts)) {
    // The promise is awaited only after `flush`, because the echo or the timeout that settles it
    // needs time to pass.
    const sent = log.send(text)
    await flush(7000)
    outcomes.push([text, await sent])
  }
  // Only '5*3' counts as lost. Asterisks may hide characters in an echo, as in '**！', but one in
  // the sent text doesn't match the 'x' of '5x3'.
  expect(outcomes).toEqual(Object.keys(changedTexts).map((text) => [text, text !== '5*3']))
  scope.stop()
})

test("a lost message isn't mistaken for an earlier one with the same text", async () => {
  await openApp('/pages/tabbar/my', { as: 1, at })
  const sendInNewLog = async () => {
    const scope = effectScope()
    const log = scope.run(() => chatLogSocket({ area: 'vq', peer: String(PEER), myType: 5, yourType: 3 }))!
    log.open()
    await flush(3500)
    const sent = log.send('晚安')
    await flush(6000)
    scope.stop()
    return sent
  }
  expect(await sendInNewLog()).toBe(true)
  isLosingMessages = true
  // The history comes after 5 s, when the second '晚安' is already waiting since 3.5 s. It contains
  // the first '晚安', which must not count as the echo.
  await withLateFrames(5000, async () => expect(await sendInNewLog()).toBe(false))
  isLosingMessages = false
})

test('a message that has arrived is not sent again after a restart on a slow connection', async () => {
  await openApp('/pages/tabbar/my', { as: 1, at })
  const sendInNewLog = async (text: string) => {
    const scope = effectScope()
    const log = scope.run(() => chatLogSocket({ area: 'vq', peer: String(PEER), myType: 5, yourType: 3 }))!
    log.open()
    await flush(3500)
    const sent = log.send(text)
    await flush(7000)
    scope.stop()
    return sent
  }
  expect(await sendInNewLog('您好')).toBe(true)
  // The backend stores the message, but its echo comes after the timeout, so the app takes it for
  // unsent and keeps it in storage.
  await withLateFrames(8000, async () => expect(await sendInNewLog('明天上午十点到')).toBe(false))
  // Like a restart, this clears the memory, but not the unsent messages.
  expireSession()
  await openApp('/pages/tabbar/my', { as: 1 })
  // The history again comes after the text is sent. The stored message has to wait for it, and is
  // then found there instead of being transmitted again.
  await withLateFrames(5000, async () => expect(await sendInNewLog('明天上午十点到')).toBe(true))
  expect(services.sent.filter((frame) => JSON.stringify(frame).includes('明天上午十点到'))).toHaveLength(1)
})

test("the end of a consultation doesn't count as the refusal of a doctor's message", async () => {
  await openApp('/pages/tabbar/my', { as: 1, at })
  const scope = effectScope()
  const log = scope.run(() => chatLogSocket({ area: 'zvra', peer: String(PEER), myType: 2, yourType: 1 }))!
  log.open()
  await flush(4000)
  await withLateFrames(1000, async () => {
    // Delayed by 1 s, the notice arrives while the message below is waiting. A refusal names no
    // message and would hit the oldest waiting one.
    medicine.tell({ flag: 5, refund: 0, serviceRecordId: 7 })
    // Turns a refusal into a value, so that the comparison with `true` fails and shows it.
    const sent = log.send('多休息').catch((refusal) => refusal)
    await flush(3000)
    expect(await sent).toBe(true)
  })
  scope.stop()
})
