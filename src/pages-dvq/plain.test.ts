/*
 * Runs the pages against a small stub backend whose answers lack optional fields, or are null
 * where a list is expected. The stub keeps its state in module variables: posted orders and
 * comments are recorded, and a payment unlocks the article. That state isn't reset between tests,
 * so the article stays paid after the first one.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, screenText, tap, type } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'

/**
 * The text is split so that the second part can only appear on the page after the payment.
 */
const [BEGINNING, REST] = ['先读题目', '再找诗眼，最后说感受。']
/**
 * One array records what the pages send, in order; the other holds the comments that the stub
 * serves.
 */
const [requests, comments]: object[][] = [[], []]
let isPaid = false
/** An article without any optional fields. */
const article = () => ({
  id: 31,
  userId: 21,
  userName: '苏婉清',
  type: '图文',
  title: '读诗三步',
  description: isPaid ? BEGINNING + REST : BEGINNING,
  acount: 5,
  isLock: isPaid ? 1 : 0,
  createTime: '2026-03-07',
})
const poemRequests: string[] = []
/**
 * The doubled backslash puts a literal backslash and the letter n into the text, not a line break.
 */
const poem = { id: 5, name: '春晓', author: '孟浩然', context: '春眠不觉晓\\n处处闻啼鸟' }

const at = stubBackend({
  paths: {
    'GET sys/dict/data/list': () => [{ id: 1, dictLabel: '语文' }],
    'GET dvq/knowledge/list/other': () => [article()],
    'GET dvq/knowledge/31': article,
    'GET dvq/knowledge/comments/31': () => (comments.length ? comments : null),
    'POST dvq/knowledge/comments': (comment) => {
      // Stores the comment as well as recording it, so the next request for the list returns it.
      requests.push(comment)
      comments.push({ id: 41, userId: 12, userNickname: '林晓', content: comment.content })
    },
    'POST dvq/EnterOrder/createOrder': (order) => {
      requests.push(order)
      return 'E77'
    },
    'POST dvq/EnterOrder/payEnterOrder': (payment) => {
      requests.push(payment)
      // From here on, the article is served with its full text and as unlocked.
      isPaid = true
      return { payinfo: 'subject=1&total=5.00' }
    },
    'POST dvq/user/getInfo': () => ({ id: 12, username: '林晓' }),
    'GET dvq/thinktank/unlocked/list': () => null,
    'GET dvqUserMoney/list': () => null,
    'GET dvq/home/poemList': ({ classScope }) => {
      poemRequests.push(classScope)
      return { list: [poem] }
    },
    'GET dvq/home/furtherReading/page': () => ({ list: [{ id: 7, title: '诗人的一天', context: null }] }),
    'GET dvq/home/furtherReading/7': () => ({ id: 7, title: '诗人的一天', context: null }),
    'GET dvq/home/authorList': () => null,
    'GET dvq/home/kqWord/9': () => ({ id: 9, word: 'apple' }),
  },
})

test('an article can be found, bought, read and commented with another backend', async () => {
  await openApp('/pages-dvq/educate/list', { as: 1, at })
  await tap('读诗三步')
  await flush(600)
  // Without this check, the later one for the same text wouldn't prove that the payment unlocked
  // it.
  expect(screenText()).not.toContain(REST)
  await tap('付费阅读')
  await flush(600)
  await tap('立即解锁')
  await flush(600)
  await tap('立即支付')
  await flush(600)
  await tap('确认支付')
  await flush(2000)
  expect(screenText()).toContain(REST)
  await type('发表评论...', '学会了')
  await tap('发送')
  await flush(600)
  expect(screenText()).toContain('学会了')
  // The array must have exactly these three entries in this order, though each may have more
  // fields. The ids are strings, while the stub's article has the number 31.
  expect(requests).toMatchObject([
    { role: '0', type: '13', params: { knowledgeId: '31', userId: '12' } },
    { orderNumber: 'E77' },
    { knowledgeId: '31', content: '学会了', description: 1, parentId: null, rootId: null, replyToUserId: null },
  ])
})

test('pages without data say so and offer the next step', async () => {
  const pages = {
    '/pages-dvq/home/zhiku': '添加教材',
    '/pages-dvq/mine/qianbao': '暂无明细数据',
    '/pages-dvq/poem/worddetail?id=9': 'apple',
    '/pages-dvq/teachers/ruzhu': '教师资格证',
  }
  for (const [page, text] of Object.entries(pages)) {
    await openApp(page, { as: 1, at })
    await flush(600)
    // The page is passed as the message, so a failure tells which one of the loop it was.
    expect(screenText(), page).toContain(text)
    expect(screenText(), page).not.toContain('加载失败')
  }
  await openApp('/pages-dvq/poem/index', { as: 1, at })
  // Drops the requests made while the page opened. The array is emptied in place because the stub
  // keeps writing to it.
  poemRequests.length = 0
  // Tapping the selected tab again must load its poems again, so three taps give three requests.
  for (const tab of ['课外', '课外', '课内']) await tap(tab)
  expect(poemRequests).toEqual(['课外', '课外', '课内'])
  await tap('春晓')
  await flush(600)
  // The stub's poem contains these two characters, and the page must not show them as they are.
  expect(screenText()).not.toContain('\\n')
  await openApp('/pages-dvq/tabbar/index', { as: 1, at })
  await tap('我的')
  await flush(600)
  // The stub answers null for the money list, and the assets must still read 0.
  expect(screenText()).toMatch(/我的资产\s*0/)
})

test('a further reading without a text is listed, and opens', async () => {
  await openApp('/pages-dvq/poem/readlist', { as: 1, at })
  await tap('诗人的一天')
  await flush(600)
  // The text is null both in the list and in the details, and neither may keep the page from
  // opening.
  expect(currentPage().route).toBe('/pages-dvq/poem/readdetail')
  expect(screenText()).toContain('诗人的一天')
})
