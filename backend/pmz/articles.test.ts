/*
 * Runs article requests against test backends as an author, a parent and a guest. The first test
 * follows one paid article from draft through publication, purchase and withdrawal to the deletion
 * of the author's account, so its steps depend on each other and on their order. The other two
 * check the length limit of comments and the time needed to shorten difficult HTML.
 */
import { expect, test, vi } from 'vitest'
import { cpuTimeOf, openBackends } from '../testing'

const { logIn, payOnPhone, request: asGuest } = openBackends()
const END = '最后一句'
/**
 * The repeated sentence has 11 characters, so the text has over 330. That is enough for a paid
 * article, and it puts `END` beyond the 100 characters shown to those who haven't paid.
 */
const long = `<p>${'这是一段足够长的正文。'.repeat(30)}</p><p>${END}</p>`

async function reader(position: number) {
  const { request, map } = await logIn(position)
  return {
    id: map.pmzUserId as string,
    // The prefix is added to every path, so calls to other areas start with "../".
    call: (path: string, data: object | string = {}) => request('pmz/' + path, data as object),
  }
}

test('a paid article only shows its beginning until it is bought, also in lists, and a draft shows nothing', async () => {
  const [author, parent] = [await reader(11), await reader(12)]
  const draft = { title: '怎样写好一句话', text: long, type: ',13,', chargeStatus: 8.8, coverImg: '', status: 1 }
  // Drafts can be shorter than the minimum for paid articles.
  expect((await author.call('pmzArticle/save', { ...draft, text: '<p>开头</p>' })).code).toBe('200')
  // Saved after the short draft. Drafts are listed newest first, so the first one taken below is
  // this long one.
  await author.call('pmzArticle/save', draft)
  const own = { createId: author.id, pageNo: 1, pageSize: 10 }
  const drafts = async ({ call }: typeof author) =>
    (await call('pmzArticle/selectPage', { ...own, status: 1 })).data.list
  // Asking for someone else's drafts gives an empty list, not an error.
  expect(await drafts(parent)).toEqual([])
  const [{ id }] = await drafts(author)
  expect((await parent.call('pmzArticle/update', { ...draft, id, title: '改了' })).code).not.toBe('200')
  // Published between the creation and the publication of the draft. If the draft kept its first
  // date, this article would be the newest one below.
  await parent.call('pmzArticle/save', { ...draft, title: '早一点发布', text: '短文', chargeStatus: 0, status: 0 })
  vi.setSystemTime(Date.now() + 1000)
  await author.call('pmzArticle/update', { ...draft, id, status: 0 })
  // The date of a published draft is that of its publication.
  const newest = await parent.call('pmzArticle/selectPmzarticlePage', { pageNo: 1, pageSize: 1, type: ',13,' })
  expect(newest.data.list).toMatchObject([{ id, title: draft.title }])

  // Three different routes list the article: by author, by topic, and in the general list as a
  // guest. None of them may leak the end of the text.
  const listed = [
    await parent.call('pmzArticle/selectPage', { ...own, status: 0 }),
    await parent.call('pmzArticle/selectPmzarticlePage', { pageNo: 1, pageSize: 50, type: ',13,' }),
    await asGuest('vj/ric/list', { ricType: 5, type: ',13,' }),
  ]
  for (const answer of listed) {
    expect(JSON.stringify(answer)).toContain(draft.title)
    expect(JSON.stringify(answer)).not.toContain(END)
  }

  const { data: order } = await parent.call('pmzArticleEarnings/saveDistributor', { articleId: id, price: '0.01' })
  const payment = { orderId: order.id, type: 2, paymentMode: 2 }
  // The amount sent by the phone has to match the order: 0.01 is refused, 8.80 is accepted and
  // charged as 880 cents.
  expect((await parent.call('alipay/getModelOrderInfoSign', { ...payment, money: '0.01' })).code).not.toBe('200')
  const { data } = await parent.call('alipay/getModelOrderInfoSign', { ...payment, money: '8.80' })
  expect(await payOnPhone(data.orderStr)).toMatchObject({ cents: 880, paid: true })
  // Another user can't pay the parent's order, not even the author.
  expect((await author.call('pmzUserOrder/balancePay', { ...payment, paymentMode: 3, money: '8.80' })).code).not.toBe(
    '200',
  )
  const count = (await parent.call('pmzArticle/selectPage', { ...own, status: 0 })).data.list[0]
  expect(count).toMatchObject({ ifBy: 1 })
  expect(count.text).toContain(END)

  // Buyers keep access: a sold article can't be emptied or become a draft, and they can read it after it is deleted.
  const emptied = { text: '<p>没了</p>', chargeStatus: 0, status: 0 }
  // The empty change keeps status 1 from `draft` and so tries to turn the article into a draft.
  // `emptied` stays published but is far below 200 characters.
  for (const change of [{}, emptied])
    expect((await author.call('pmzArticle/update', { ...draft, id, ...change })).code).not.toBe('200')
  await parent.call('pmzArticleComment/save', { articleId: id, content: '写得真好' })
  await author.call('pmzArticle/delete', id)
  // The comment is still found after the deletion, because withdrawing a sold article keeps its
  // comments.
  const [{ only: commentId }] = (await parent.call('like/my/comment', { pageNumber: 1, pageSize: 1 })).data.list
  expect((await parent.call('pmzArticleComment/selectById', { id: commentId })).data).toEqual({ articleId: id })
  const opened = (who: typeof author) => who.call('pmzArticle/selectById', id)
  expect((await opened(parent)).data.text).toContain(END)
  // This user hasn't bought the article, so it is gone for them.
  expect((await opened(await reader(5))).code).not.toBe('200')
  const collected = async (who: typeof author) =>
    JSON.stringify(
      await who.call('pmzArticle/selectCollectVideoByUser', { createId: parent.id, pageNo: 1, pageSize: 9 }),
    )
  // This request is refused for a buyer of a withdrawn article, so the article is still in the
  // collection below. Another user who looks at the same collection doesn't see it.
  await parent.call('pmzArticleCollect/deleteByArticleId', id)
  expect(await collected(parent)).toContain(draft.title)
  expect(await collected(await reader(5))).not.toContain(draft.title)
  expect(JSON.stringify(await parent.call('../vj/ric/list', { ricType: 10 }))).toContain(draft.title)
  const [notice] = (await parent.call('notice/getAll', { pageNo: 1, pageSize: 1 })).data.list
  expect(notice.noticeContent).toContain('收藏')

  // After the author's account is deleted, free articles stay public, and buyers can still read paid ones.
  for (const [title, chargeStatus] of [
    ['收费的文章', 8.8],
    ['免费的文章', 0],
  ])
    await author.call('pmzArticle/save', { ...draft, title, chargeStatus, status: 0 })
  expect(await author.call('../vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  // The search matches both titles, so the missing paid article shows that it was withdrawn.
  const search = { pageNo: 1, pageSize: 10, status: 0, title: '的文章' }
  expect((await parent.call('pmzArticle/selectPage', search)).data.list).toMatchObject([
    { title: '免费的文章', createName: '已注销用户' },
  ])
  expect((await opened(parent)).data.text).toContain(END)
})

test('a comment that is too long is refused, not shortened', async () => {
  const { call } = await reader(12)
  const { data } = await call('pmzArticle/selectPage', { pageNo: 1, pageSize: 1, status: 0 })
  const [{ id: articleId }] = data.list
  const say = (content: string) => call('pmzArticleComment/save', { articleId, content })
  // 121 and 120 characters test both sides of the limit.
  expect((await say('好'.repeat(121))).message).toBe('不能超过120字')
  expect((await say('好'.repeat(120))).code).toBe('200')
})

test('long and incomplete HTML is shortened quickly and correctly', async () => {
  const author = await reader(12)
  // 50,000 characters is the longest text that articles accept, and each "<" could be the start of
  // a tag.
  const form = { title: '尖括号', text: '<'.repeat(50_000), type: ',13,', chargeStatus: 5, coverImg: '', status: 0 }
  const ask = (pmzTrigger: string) => author.call('pmzAutoResponse/selectList', { pmzTrigger, shopId: 0 })
  // Trains the classifier, which takes more than a second once.
  await ask('你好')
  const effort = await cpuTimeOf(async () => {
    await author.call('pmzArticle/save', form)
    // Without the first "<p>", the image tag runs into the next "<" before any ">". It therefore
    // isn't removed as a tag and has to be escaped.
    await author.call('pmzArticle/save', { ...form, text: `<img src=x onerror=alert(1) ${long.slice(3)}` })
    await ask('家人'.repeat(100_000))
  })
  expect(effort).toBeLessThan(2000)
  const { data } = await asGuest('pmz/pmzArticle/selectPage', {
    createId: author.id,
    pageNo: 1,
    pageSize: 2,
    status: 0,
  })
  // Newest first: the open image tag, then the row of "<". The 11 characters cover "<p>" and the
  // first escaped signs.
  expect(data.list.map(({ text }: { text: string }) => text.slice(0, 11))).toEqual(['<p>&lt;img ', '<p>&lt;&lt;'])
})
