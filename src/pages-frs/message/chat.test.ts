/*
 * Tests private conversations, the assistant that answers questions, and the sending of recordings
 * and pictures. Some tests work through the pages; others create the chat log and its media
 * directly, to control when a conversation opens and closes. The common concern is delivery: a
 * message whose confirmation is late or missing must neither vanish nor arrive twice. Long waits
 * let the timeouts and repeated attempts of the chat run out.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { putHandover } from '@/common/handover'
import { drafts } from '@/common/user-storage'
import { chatLogSocket } from '@/components/chat/chatLogSocket'
import { chatMedia, VOICE } from '@/components/chat/media'
import { voiceToText } from '@/components/chat/voiceToText'
import { addQuestions } from '../../../backend/frs/assistant'
import { seededPerson } from '../../../backend/seed/people'
import { userIdIn } from '../../../backend/shared/request/people'
import { flush, openApp, screenText, tap, type, withLateFrames, withoutNetwork } from '../../../test/app'

const CHAT = '/pages-frs/message/privateChat'
const ASK = '发消息...'
const [SHEN, ZHAO] = [7, 8]
const frsId = (person: number) => userIdIn('frs', seededPerson(person).id)
/**
 * Takes the last text field, as pages opened earlier may still have theirs in the document.
 */
const field = () => [...document.querySelectorAll<HTMLTextAreaElement>('textarea')].at(-1)!
/**
 * The texts of the user's own messages, oldest first, so at(-1) is the latest.
 */
const bubbles = () => [...document.querySelectorAll('.mine .bubble')].map(({ textContent }) => textContent)

test('an entrepreneur and a boss write to each other; a suggested text keeps the input, and the other user can be reported', async () => {
  await openApp('/pages/tabbar/my', { as: SHEN })
  // The user's own role comes first, then the other's: 2 is an entrepreneur and 1 a boss, as in
  // talkTo.
  await openApp(CHAT, { query: { author: frsId(ZHAO), shenfen: 2, toshenfen: 1 } })
  await flush(1000)
  await type(ASK, '样板间')
  const phrase = document.querySelector<HTMLElement>('.phrase .text')!
  phrase.click()
  await flush(1000)
  expect(bubbles().at(-1)).toBe(phrase.textContent)
  expect(field().value).toBe('样板间')
  await tap('表情')
  await tap('🚀')
  // The network stays away for the 8 seconds after the tap, so the message can't be confirmed.
  await withoutNetwork(() => tap('发送').then(() => flush(8000)))
  expect(field().value).toBe('样板间🚀')
  await flush(5000)
  // The text may have been sent once the network was back. It is sent by hand only if it is still
  // in the field; either way exactly one message must exist.
  if (field().value) await tap('发送')
  await flush(1000)
  expect(bubbles().filter((text) => text === '样板间🚀')).toHaveLength(1)

  // The same conversation from the other side, so the two roles are swapped.
  await openApp(CHAT, { as: ZHAO, query: { author: frsId(SHEN), shenfen: 1, toshenfen: 2 } })
  await flush(1000)
  expect(screenText()).toContain('样板间🚀')
  await tap('举报')
  await tap('其他')
  await type('提供更多信息有助于举报被快速处理~', '只是试一试')
  await tap('提交反馈')
  expect(screenText()).toContain('反馈成功')
})

test('strangers see the reason if somebody accepts no messages from them', async () => {
  await openApp('/pages/tabbar/my', { as: 16 })
  await openApp(CHAT, { query: { author: frsId(2), shenfen: 2, toshenfen: 1 } })
  // The reason and the label of the button after it are matched as one text.
  expect(screenText()).toContain('对方目前不接受新的联系重新加载')
})

test('after the free questions, a paid one is sent automatically', async () => {
  await openApp('/pages-frs/user/edit', { as: SHEN })
  const ask = async (question: string) => {
    await type(ASK, question)
    await tap('发送')
    await flush(15_000)
  }
  // If the backend can't tell how many questions are left, the user isn't asked to pay.
  const count = vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json({ code: 500, msg: '系统异常' }))
  // Only the first request after the spy was set gets the error; later ones reach the backend.
  // These three questions use up the free ones, so the next one leads to the request to pay.
  for (const question of ['怎么投诉', '怎么开发票', '怎么提现']) await ask(question)
  count.mockRestore()
  expect(screenText()).not.toContain('免费次数已用完')
  await ask('合伙人股份怎么分？')
  expect(screenText()).toContain('免费次数已用完,请充值!')
  await tap('取消')
  // Emergencies are answered for free.
  await ask('奶奶叫不醒了')
  expect(screenText()).toContain('请现在就拨打 120')
  // Stands in for the payment. The question is then handed over, and opening the page must send it
  // without a tap.
  addQuestions(seededPerson(SHEN).id)
  putHandover('fkcontent', '合伙人股份怎么分？')
  await openApp('/pages-frs/user/edit')
  await flush(20_000)
  expect(screenText()).toContain('先有一个说了算的人')
})

test("the reason why a voice question isn't recognised is shown, not asked", async () => {
  await openApp('/pages-frs/user/edit', { as: SHEN })
  const recording = new File([new Uint8Array([0x49, 0x44, 0x33])], 'voice.mp3')
  // Without a text there is nothing to send as a question, in either area.
  for (const area of ['vq', 'frs'] as const) expect(await voiceToText(recording, area)).toBeUndefined()
  await flush()
  expect(screenText()).toContain('这里没有连接语音识别，请打字提问')
})

test('a recording that arrives late is sent only once', async () => {
  await openApp('/pages/tabbar/my', { as: SHEN })
  const scope = effectScope()
  // The scope takes the place of a component, so that stopping it ends what the chat log has set
  // up.
  const log = scope.run(() => chatLogSocket({ area: 'frs', peer: frsId(ZHAO), myType: 2, yourType: 1 }))!
  log.open()
  await flush(1000)
  const content = new URL('/uploads/0123456789abcdef0123456789abcdef.mp3', location.href).href
  // The draft must be stored before chatMedia is called, which takes its list from there.
  // log.draft ties it to this conversation.
  drafts.set('yuyin' + log.draft, [{ content, duration: '3.4' }])
  const media = chatMedia(log)
  await withLateFrames(7000, async () => {
    // Not awaited, so that the test can look at the screen while the delivery is under way.
    void media.deliver(media.list[0])
    // Frames are 7000 ms late. After 6500 ms the delivery has already been reported as failed, and
    // the 7500 ms below let the late confirmation arrive.
    await flush(6500)
    expect(screenText()).toContain('发送失败，请重试')
    await flush(7500)
  })
  expect(media.list).toEqual([])
  // The late confirmation must empty the list without a second message. Number also accepts a flag
  // that is given as text.
  expect(log.messages.filter(({ flag }) => Number(flag) === VOICE)).toHaveLength(1)
  scope.stop()
})

test('a recording can be sent again if its page closes before it arrives', async () => {
  await openApp('/pages/tabbar/my', { as: SHEN })
  const openConversation = () => {
    const scope = effectScope()
    return scope.run(() => {
      const log = chatLogSocket({ area: 'frs', peer: frsId(ZHAO), myType: 2, yourType: 1 })
      log.open()
      // Closing stops the scope, as leaving the page would.
      return { log, media: chatMedia(log), close: () => scope.stop() }
    })!
  }
  const first = openConversation()
  await flush(1000)
  const content = new URL('/uploads/00000000000000000000000000000000.mp3', location.href).href
  first.media.list.push({ content, duration: '3.4' })
  // The delivery starts without a network and isn't awaited, so the conversation closes before the
  // recording arrives.
  await withoutNetwork(async () => void first.media.deliver(first.media.list[0]))
  first.close()
  await flush()

  const { log, media, close } = openConversation()
  await flush(1000)
  // Nothing was added to this second list. The recording is there because it outlived the first
  // conversation.
  void media.deliver(media.list[0])
  await flush(1000)
  expect(media.list).toEqual([])
  expect(log.messages.at(-1)).toMatchObject({ flag: VOICE, duration: '3.4' })
  close()
})

test("a picture that couldn't be sent is offered again", async () => {
  await openApp(CHAT, { as: SHEN, query: { author: frsId(ZHAO), shenfen: 2, toshenfen: 1 } })
  await flush(1000)
  // Takes the place of the file dialog: the input gets a photo and reports a change. A function is
  // used because this must be the clicked input.
  const choose = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['photo'], 'photo.jpg')] })
    this.dispatchEvent(new Event('change'))
  })
  // Makes each upload fail at once, before anything is transferred.
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (this: XMLHttpRequest) {
    this.onerror!(new ProgressEvent('error'))
  })
  await tap('更多')
  await tap('相册')
  await tap('允许')
  await tap('发送图片')
  // One attempt follows the choice of the picture, the other the tap on 发送图片.
  expect(send).toHaveBeenCalledTimes(2)
  await tap('删除')
  expect(screenText()).not.toContain('图片还没有发送')
  choose.mockRestore()
  send.mockRestore()
})
