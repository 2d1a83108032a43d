/*
 * Checks the chat code at three levels. Pure functions such as `applyFrame` and `EmojiDecoder` get
 * plain data, the composer is opened alone with a fake `send`, and the question page runs inside
 * the whole app. The page tests type through `ask`, then compare what the screen and the text
 * field hold.
 */
import { expect, test, vi } from 'vitest'
import { endSession } from '@/common/session'
import { currentPage } from '@/platform/navigation'
import { openComponent } from '../../../test/component'
import { back, flush, openApp, screenText, tap, type, withoutNetwork } from '../../../test/app'
import chatComposer from './chat-composer.vue'
import { applyFrame } from './chatListSocket'
import { EmojiDecoder } from './emoji'

const ASK = '发消息...'
/**
 * Looks the field up anew on each call and takes the last one in the document, so it can be used
 * again after a page change.
 */
const field = () => [...document.querySelectorAll<HTMLTextAreaElement>('textarea')].at(-1)!
/**
 * A small `ms` looks at the page soon after Enter, for example while an answer is still arriving.
 */
async function ask(question: string, ms = 8000) {
  await type(ASK, question)
  field().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }))
  await flush(ms)
}

test('a new message moves its conversation to the top, and a list replaces all rows', () => {
  // The last two differ only in `targetType`, which is part of the conversation key, so they count
  // as two conversations with the same member.
  const [su, lin, linAsMaster] = [
    { targetMemberId: '1', targetType: 3, operationId: '7', title: '在吗' },
    { targetMemberId: '2', targetType: 3, operationId: '7', title: '您好' },
    { targetMemberId: '2', targetType: 4, operationId: '7', title: '几点到？' },
  ]
  const newer = { ...lin, title: '明天见' }
  expect(applyFrame([su, lin], newer)).toEqual([newer, su])
  expect(applyFrame([su, lin], linAsMaster)).toEqual([linAsMaster, su, lin])
  for (const empty of [[], { vos: [] }, {}]) expect(applyFrame([su], empty)).toEqual([])
  // `hasOlder` on the last row, in a frame shorter than the list (1 < 2), marks a partial list:
  // `lin` is replaced by key and `su` is kept.
  const part = [{ ...newer, hasOlder: true }]
  expect(applyFrame([su, lin], part)).toEqual([...part, su])
  for (const odd of ['ok', 42, null]) expect(applyFrame([su], odd)).toEqual([su])
})

test('codes become pictures, and other text stays unchanged', () => {
  // The second code is full of regular expression characters. They must be matched literally, so
  // the similar `[axb?]` stays text.
  const decoder = new EmojiDecoder('/e/', { '[笑]': '1.png', '[a.b?]': '2.png' })
  expect(decoder.decode('好[笑][a.b?][哭][axb?]<img src=x onerror=alert(1)>')).toEqual([
    '好',
    { code: '[笑]', url: '/e/1.png' },
    { code: '[a.b?]', url: '/e/2.png' },
    '[哭][axb?]<img src=x onerror=alert(1)>',
  ])
  // Without codes the pattern would be `()`, which matches between all characters, so `decode` has
  // to return the text before splitting.
  expect(new EmojiDecoder().decode('[笑]')).toEqual(['[笑]'])
})

test('a chosen emoji is inserted at the cursor, and sent as its code', async () => {
  const send = vi.fn(async () => true)
  await openComponent(chatComposer, { send, emoji: true })
  await type(ASK, '早上好！')
  // Offset 3 is just before the "！". The second emoji must land behind the first, so the cursor
  // has to move past each inserted code.
  field().setSelectionRange(3, 3)
  await tap('表情')
  await tap('[太阳]')
  await tap('[微笑]')
  await tap('发送')
  expect(send).toHaveBeenCalledExactlyOnceWith('早上好[太阳][微笑]！')
})

test('the second tap of a double tap on the send button does not open a panel', async () => {
  await openComponent(chatComposer, { send: async () => true, pictures: true })
  await type(ASK, '早上好！')
  document.querySelector<HTMLElement>('.send')!.click()
  await flush(200)
  // This tap follows the sending too closely and must be ignored. The same tap further down must
  // work, which shows that the block ends.
  await tap('更多')
  expect(screenText()).not.toContain('相册')
  await tap('更多')
  expect(screenText()).toContain('相册')
})

test("the key that confirms an input method's suggestion sends nothing", async () => {
  const send = vi.fn(() => true)
  await openComponent(chatComposer, { send })
  await type(ASK, '你好')
  const press = (how: KeyboardEventInit) =>
    field().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, ...how }))
  // Browsers report such a key press either with `isComposing` or with the key code 229, so each
  // must be enough to prevent sending.
  press({ isComposing: true })
  press({ keyCode: 229 })
  expect(send).not.toHaveBeenCalled()
  press({ keyCode: 13 })
  expect(send).toHaveBeenCalledExactlyOnceWith('你好')
})

test('a pasted text that is too long stays complete, and is only sent when it is shorter', async () => {
  await openApp('/pages/article/edit', { as: 1 })
  const question = '水龙头滴水怎么办？'
  // 9 + 700 = 709 characters, the count that the message shows.
  const longText = question + '滴'.repeat(700)
  await ask(longText, 400)
  expect(screenText()).toContain('内容太长，请删减后再发送（709/700）')
  expect(field().value).toBe(longText)
  await ask(question)
  expect(field().value).toBe('')
})

test("a question that can't be sent stays in its field, also after visiting another page", async () => {
  await openApp('/pages/tabbar/my', { as: 2 })
  await withoutNetwork(async () => {
    await openApp('/pages/article/edit')
    await ask('水龙头滴水怎么办', 4000)
    expect(screenText()).toContain('消息发送失败，请重试')
    expect(screenText()).toContain('12356')
    expect(field().value).toBe('水龙头滴水怎么办')
  })
  // Leaves the page, so the text must come from somewhere that outlasts it.
  await back()
  await openApp('/pages/article/edit')
  expect(field().value).toBe('水龙头滴水怎么办')
  await ask('水龙头滴水怎么办')
  expect(screenText()).toContain('阀芯老化')
  expect(field().value).toBe('')
})

test('guests learn whom to call, as their questions are not answered', async () => {
  endSession()
  await openApp('/pages/article/edit')
  await ask('我不想活了', 500)
  expect(screenText()).toContain('请先登录账号！')
  expect(screenText()).toContain('12356')
})

test('an answer can be stopped, and the next question continues the conversation', async () => {
  // The question comes from the page's query, so the first answer starts without typing.
  await openApp('/pages/article/edit', { as: 2, query: { content: '帮我写一段给妈妈的生日祝福' } })
  await flush(5000)
  const greetings = () => [...document.querySelectorAll('blockquote')].map(({ textContent }) => textContent!.trim())
  expect(greetings()).toHaveLength(2)
  await ask('换一个')
  // Four different texts mean that the two new greetings were added below the old ones and repeat
  // neither of them.
  expect(new Set(greetings()).size).toBe(4)

  await ask('孩子发烧了怎么办', 200)
  await tap('停止回答')
  const text = screenText()
  // Leaves time for the rest of the answer, none of which may appear after the stop.
  await flush(5000)
  expect(screenText()).toBe(text)
  expect(currentPage().route).toBe('/pages/article/edit')
})
