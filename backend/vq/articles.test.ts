/*
 * Tests articles, their comments and the paid questions to the assistant through the backend's own
 * routes and sockets. Every test gets a new backend that runs on a fake clock, so answers that
 * arrive over time can be completed or interrupted at a chosen moment. The helpers publish an
 * article, read its comments and read a member's notifications.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ServicesArticle, ServicesArticleComment } from 'contract/vq/articles'
import { openBackends } from '../testing'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // The clock must be fake before the backend opens, so that timers started while opening follow
  // it too. Functions that aren't listed, such as `setImmediate`, stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  backends = openBackends()
})
// The app closes while the clock is still fake, so that the timers it clears belong to that clock.
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})
type Member = Awaited<ReturnType<typeof backends.logIn>>

/**
 * Returns undefined if the article is refused, as the response then has no `map`. Fields in `more`
 * replace the defaults.
 */
const publish = async (member: Member, more: object = {}) =>
  (await member.request('vqapp/article/addArticle', { content: '今天学会了换阀芯', type: 2, ...more })).map?.articleId
const threadOf = async (aid: string): Promise<ServicesArticleComment[]> =>
  (await backends.request('vqapp/article/selectComment', { aid, parentId: -1 })).data
const newsOf = async (member: Member): Promise<string[]> =>
  (await member.request('vqapp/message/searchByMid')).data.map(({ text }: { text: string }) => text)

test('a comment notifies everyone involved once', async () => {
  const [writer, reader, friend] = [await backends.logIn(16), await backends.logIn(2), await backends.logIn(4)]
  const aid = await publish(writer)
  const say = (member: Member, content: string, more: object = {}) =>
    member.request('vqapp/article/addArticleComments', { aid, content, parentId: -1, ...more })

  const stranger = await backends.logIn(19)
  // The friend is named twice and the list ends with a comma. Neither matters, because the backend
  // filters the caller's acquaintances by these ids instead of going through the ids.
  const mids = `${friend.map.vqappUserId},${friend.map.vqappUserId},${stranger.map.vqappUserId},`
  await say(reader, '@周大勇 来看', { mids })
  const [first] = await threadOf(aid)
  await say(writer, '谢谢', { parentId: first.id })
  const [reply] = (await threadOf(aid))[0].children!
  await say(friend, '写得清楚', { parentId: reply.id })

  const [{ children, ...comment }, ...more] = await threadOf(aid)
  expect(more).toEqual([])
  expect(comment).toMatchObject({ parentId: '-1', nickname: '苏婉清', message3: '' })
  // Both replies are listed under the first comment, although the second one answers the first
  // reply. `message3` tells whom each of them answers.
  expect(children).toMatchObject([
    { nickname: '新用户', message3: '苏婉清', parentId: first.id },
    { nickname: '周大勇', message3: '新用户', parentId: first.id },
  ])
  // The friend's reply concerns the writer both as author and as the person answered, yet leads to
  // a single message.
  expect(await newsOf(writer)).toEqual(['周大勇回复了您：写得清楚', '苏婉清评论了您的文章：@周大勇 来看'])
  expect((await newsOf(friend))[0]).toBe('苏婉清在评论中提到了您：@周大勇 来看')
  // Users can only mention people to whom they have replied.
  expect((await newsOf(stranger)).join()).not.toContain('来看')

  const remove = (member: Member, articleId = aid) =>
    member.request('vqapp/article/removeByIdComment', { cid: first.id, aid: articleId })
  // Passing the id of an article of one's own doesn't help, as the comment belongs to another
  // article.
  expect((await remove(friend, await publish(friend))).code).not.toBe(0)
  // The writer may delete the reader's comment because it is on the writer's article. Its replies
  // disappear with it.
  expect((await remove(writer)).code).toBe(0)
  expect(await threadOf(aid)).toEqual([])
})

test('an article appears in its lists, and only its author can delete it', async () => {
  const [writer, reader] = [await backends.logIn(16), await backends.logIn(2)]
  const feed = async (path: string, member = reader, data = {}): Promise<ServicesArticle[]> => {
    const response = (await member.request(`vqapp/${path}`, { _p_size: 3, ...data })).data
    return response.records ?? response
  }
  // A video article without a video file is refused, so no id comes back.
  expect(await publish(writer, { leixing: 1 })).toBeUndefined()
  const video = { leixing: 1, videosUrl: '/uploads/1.mp4', image: '/uploads/1.png' }
  const id = await publish(writer, video)
  const question = await publish(writer, { type: 1, picture: ['/uploads/2.png'] })

  // The newest come first. The empty object accepts any third article, which was there before the
  // test.
  expect(await feed('article/wenzhangtuijian')).toMatchObject([{ id: question }, { id }, {}])
  expect((await feed('article/yongHuGuanZhuWenZhangShiPin'))[0]).toMatchObject({ id, ...video, pictureList: [] })
  expect((await feed('article/wenZhangTuiJianynzz'))[0]).toMatchObject({ id: question, type: 1 })

  await reader.request('vqapp/memberArticle/collecting', { aId: id })
  expect(await feed('memberArticle/shouCangWenZhang', reader, { type: '2' })).toMatchObject([{ id, collectingFlag: 1 }])
  expect(await feed('memberArticle/shouCangWenZhang', reader, { type: '1' })).toEqual([])
  expect((await reader.request('vqapp/article/removeByIdArticle', { id })).code).not.toBe(0)
  expect((await writer.request('vqapp/article/removeByIdArticle', { id })).code).toBe(0)
  // The favourite isn't removed explicitly. It drops out of the list because its article no longer
  // exists.
  expect(await feed('memberArticle/shouCangWenZhang', reader, { type: '2' })).toEqual([])
})

test('questions beyond the free ones are paid for, and one that got no answer costs nothing', async () => {
  const lin = await backends.logIn(1)
  const { send, frames } = backends.open('vaxi-api/vqapp/gpt-websocket', lin.token)
  // Clears earlier frames, then lets a minute pass so that the answer is complete before its
  // pieces are joined.
  const ask = async (str: string) => {
    frames.length = 0
    send({ str, sessionId: '1' })
    await vi.advanceTimersByTimeAsync(60_000)
    return frames.map((frame) => frame.output?.choices[0].message.content ?? '').join('')
  }
  const left = () => lin.request('vqapp/member/searchAiNum')
  const money = async () => Number((await lin.request('vqapp/member/selectMember')).data.money)

  for (const question of ['怎么投诉', '怎么开发票']) expect(await ask(question)).not.toContain('充值')
  // Repeating a question before its answer is complete stops the answer, and doesn't count as another question.
  send({ str: '怎么提现', sessionId: '1' })
  expect((await left()).code).toBe(0)
  expect(await ask('怎么提现')).not.toContain('充值')
  // Three questions are free, and the third is now used up. The response then carries the price of
  // 100 cents as '1.00'.
  expect(await left()).toMatchObject({ code: 500, data: '1.00' })
  expect(await ask('怎么注销账号')).toContain('充值')

  const before = await money()
  const pay = (more: object) => lin.request('vqapp/member/zhifuAiNum', { money: '1.00', payType: 1, ...more })
  expect(await pay({ paypassword: '000000' })).toMatchObject({ msg: '支付密码错误' })
  expect(await money()).toBe(before)
  await pay({ paypassword: '202612' })
  expect(await money()).toBe(before - 1)
  expect(await ask('怎么注销账号')).not.toContain('充值')
  // The payment added ten questions and one has been asked since, so some are left.
  expect((await left()).code).toBe(0)
})

test.each([
  ['has stopped the last answer', 2, { stop: 'stop' }],
  ['has gone on from it to another question', 3, { str: '怎么注销账号' }],
])('who %s is offered more questions', async (_, person, next) => {
  const su = await backends.logIn(person)
  const { send } = backends.open('vaxi-api/vqapp/gpt-websocket', su.token)
  // The minute before each question completes the answer to the previous one. The third answer is
  // still unfinished when the loop ends.
  for (const str of ['怎么投诉', '怎么开发票', '怎么提现']) {
    await vi.advanceTimersByTimeAsync(60_000)
    send({ str, sessionId: '1' })
  }
  // Lets the third answer begin without completing it, so it doesn't count yet.
  await vi.advanceTimersByTimeAsync(200)
  expect((await su.request('vqapp/member/searchAiNum')).code).toBe(0)
  // Stopping the answer or asking something else makes the third question count, unlike repeating
  // the same question in the test above.
  send({ sessionId: '1', ...next })
  await vi.advanceTimersByTimeAsync(60_000)
  expect((await su.request('vqapp/member/searchAiNum')).code).toBe(500)
})
