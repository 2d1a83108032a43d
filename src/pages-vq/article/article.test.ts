/*
 * Tests articles, comments and paid questions under awkward conditions: a lost connection, a late
 * response, a deleted comment and a missing payment. The tests act as different users through
 * `openApp` and check the screen, and partly the backend's tables, for texts that were lost or
 * sent twice.
 */
import { expect, test, vi } from 'vitest'
import { back, flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../../test/app'
import { rows, table } from '../../../test/records'

/**
 * Types a text and submits it with Enter. The field is found again by its value, so it must hold
 * the text unchanged; if several do, the last one in the document gets the key.
 */
const enter = async (field: string, text: string) => {
  await type(field, text)
  const input = [...document.querySelectorAll<HTMLElement>('textarea, input')].filter(
    (input) => (input as HTMLInputElement).value === text,
  )
  input.at(-1)!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }))
  await flush(1000)
}
/**
 * Queries the page anew on each call, so call it again after a change. It returns an array to let
 * a test detect duplicates.
 */
const row = (text: string) =>
  [...document.querySelectorAll<HTMLElement>('.article-row')].filter(({ textContent }) => textContent!.includes(text))

test('an article survives a network error, is published once, and gets a comment', async () => {
  const text = '第一次独立上门修空调，手心全是汗'
  await openApp('/pages-vq/article/teachyou', { as: 16, query: { type: 1 } })
  await tap('去发帖')
  await flush(600)
  await type('说点什么，听说带图的内容更受欢迎哦~', text)
  await withoutNetwork(async () => {
    await tap('发布')
    expect(screenText()).toContain('网络异常，请重试')
  })
  // The text isn't typed again: it has to survive the failed attempt.
  await tap('发布')
  expect(screenText()).toContain('发布成功')
  await flush(2000)

  await openApp('/pages-vq/article/teachyou', { as: 2, query: { type: 1 } })
  expect(row(text)).toHaveLength(1)
  await tap(text)
  await flush(600)
  expect(screenText()).toContain('0条评论')
  await tap('收藏')
  await enter('说点什么吧...', '谁都有第一次，稳住！')
  expect(screenText()).toContain('1条评论')
  await back()
  expect(row(text)[0].textContent).toContain('已收藏')
  expect(row(text)[0].querySelector('footer span')?.textContent).toBe('1')

  await openApp('/pages-vq/article/workExperience', { as: 16, query: { type: 0 } })
  await tap(text)
  await flush(600)
  await tap('谁都有第一次，稳住！')
  await enter('回复：苏婉清', '谢谢鼓励')
  expect(screenText()).toContain('回复: 苏婉清')

  // Another user writes the same comment, while the current user's own request is lost.
  const su = await otherUsers().logIn(2)
  // Keeps the real function, since calling `globalThis.fetch` inside the mock would call the mock
  // again.
  const { fetch } = globalThis
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    if (!String(url).endsWith('addArticleComments')) return fetch(url, options)
    // User 2 stores the same text before the request of user 16 fails. A matching comment in the
    // list is thus no proof that the user's own was saved, and the text has to stay in the field.
    await su.request('vqapp/article/addArticleComments', JSON.parse(String(options!.body)))
    throw new TypeError('lost')
  })
  await enter('说点什么吧...', '加油')
  fetchSpy.mockRestore()
  await flush(3000)
  expect(screenText()).toContain('加油')
  expect(document.querySelector('textarea')!.value).toBe('加油')
})

test('a comment is shown when it arrives after its article was closed and opened again', async () => {
  await openApp('/pages-vq/article/teachyou', { as: 2, query: { type: 1 } })
  const openArticle = async () => {
    await tap('在家带了四年孩子，简历上这一段怎么写？')
    await flush(600)
  }
  await openArticle()
  const { fetch } = globalThis
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    // Delays only the new comment. `enter` waits 1000 and `openArticle` 600, so the article is
    // open again well before the 5000 are over.
    if (String(url).endsWith('addArticleComments')) await new Promise((resolve) => setTimeout(resolve, 5000))
    return fetch(url, options)
  })
  await enter('说点什么吧...', '空调清洗前先断电')
  await back()
  await openArticle()
  expect(screenText()).not.toContain('空调清洗前先断电')
  await flush(5000)
  fetchSpy.mockRestore()
  expect(screenText()).toContain('空调清洗前先断电')
})

test('a reply can be given up, and never becomes a comment of its own', async () => {
  await openApp('/pages-vq/article/teachyou', { as: 2, query: { type: 1 } })
  await tap('在家带了四年孩子，简历上这一段怎么写？')
  await flush(600)
  const [comment, reply] = ['写“家庭管理”就好', '面试时怎么说？']
  await enter('说点什么吧...', comment)
  await tap(comment)
  await type('回复：苏婉清', reply)
  await tap('收藏')
  const commentRow = rows('comments').find(({ text }) => text === comment)!
  // Deletes the comment behind the page's back, so the page still shows it as the target of the
  // reply.
  table('comments').remove({ id: commentRow.id as string })
  // The second attempt shows that the first refusal didn't drop the target, which would turn the
  // reply into a separate comment.
  for (const _attempt of [1, 2]) {
    await enter('回复：苏婉清', reply)
    expect(screenText()).toContain('该评论已删除')
  }
  expect(rows('comments').filter(({ text }) => text === reply)).toEqual([])

  // Emptying the field and clicking on the article gives up the reply. The same text is then
  // stored with an empty `parentId`.
  await type('回复：苏婉清', '')
  document.querySelector<HTMLElement>('.pinglun article p')!.click()
  await flush()
  await enter('说点什么吧...', reply)
  expect(rows('comments').filter(({ text }) => text === reply)).toMatchObject([{ parentId: '' }])
})

test('a question that had to wait for its payment is sent once', async () => {
  await openApp('/pages-vq/article/edit', { as: 1 })
  for (const question of ['怎么投诉', '怎么开发票', '怎么提现']) {
    await enter('发消息...', question)
    await flush(10_000)
  }
  // "&", "+" and "%" have a meaning in URLs, so the question would change if it were passed on
  // without encoding.
  const question = '招聘启事怎么写？A&B+1%'
  await enter('发消息...', question)
  await flush(3000)
  await tap('去充值')
  await tap('立即支付')
  expect(screenText()).toContain('请输入支付密码')
  for (const digit of '202612') await tap(digit)
  await flush(10_000)
  expect(document.querySelectorAll('.answer')).toHaveLength(4)
  // Splitting at a text that occurs once gives two parts.
  expect(screenText().split(question)).toHaveLength(2)
})
