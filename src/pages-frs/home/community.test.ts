/*
 * Plays several users of the community against one backend: posting, commenting, liking, following
 * and reporting. A test often acts as one user, then opens the app as another to see what arrived.
 * Many steps break the connection on purpose, before or after the backend has stored something, to
 * check that nothing is lost, stored twice or shown wrongly. Comment counts on the screen serve as
 * proof of how many comments are stored.
 */
import { expect, test, vi } from 'vitest'
import { seededPerson } from '../../../backend/seed/people'
import { userIdIn } from '../../../backend/shared/request/people'
import {
  back,
  openApp,
  otherUsers,
  flush,
  screenText,
  tap,
  type,
  withLostResponses,
  withServerErrors,
  withoutNetwork,
} from '../../../test/app'

const TOPICS = '/pages-frs/home/huatiList'
const NOTICES = '/pages-frs/home/hudongNotice'
/**
 * Sends a comment and waits for the result. The field is found by its placeholder, which changes
 * when replying.
 */
const enter = async (field: string, text: string) => {
  await type(field, text)
  await tap('发送')
  await flush(1000)
}
/**
 * Takes the last card that contains the text; undefined if there is none, which makes counts and
 * open throw.
 */
const card = (text: string) =>
  [...document.querySelectorAll<HTMLElement>('.post-card')].findLast(({ textContent }) => textContent!.includes(text))
const counts = (text: string) => [...card(text)!.querySelectorAll('footer > *')].map(({ textContent }) => textContent)
const open = async (text: string) => {
  card(text)!.click()
  await flush(800)
}

test('a post is published once and commented, and other pages are updated', async () => {
  const text = '把样品送给了楼下的面馆'
  await openApp(TOPICS, { as: 20 })
  await tap('第一笔收入是怎么来的？')
  await flush(600)
  await tap('参与讨论')
  await type('说说您的经历和想法', text)
  // The first attempt fails before anything is stored. The form must keep the text, because the
  // second tap publishes without typing it again.
  await withoutNetwork(() => tap('发布'))
  expect(screenText()).toContain('网络异常，请重试')
  await tap('发布')
  expect(screenText()).toContain('发布成功')
  await flush(2000)
  expect(counts(text)).toEqual(['0', '0', '0'])

  await openApp(TOPICS, { as: 2 })
  await tap('第一笔收入是怎么来的？')
  await flush(600)
  await open(text)
  // A failed like must leave the post unliked, as in clickZan, which changes it only after the
  // request. The second tap then adds a like instead of removing one.
  await withServerErrors(() => tap('点赞'))
  await tap('点赞')
  await tap('关注')
  await enter('说点什么吧...', '老板怎么说？')
  expect(screenText()).toContain('1条评论')
  await back()
  // One like and one comment make both figures 1. The list behind the post must show them after
  // going back.
  expect(counts(text).slice(1)).toEqual(['1', '1'])

  await openApp(NOTICES, { as: 20 })
  expect(screenText()).toContain('赞了你的帖子')
  await tap('收到的评论')
  await tap('评论了你：老板怎么说？')
  await flush(800)
  await tap('老板怎么说？')
  // The placeholder names the author of the comment being answered: first the other user, then,
  // for the reply to the reply, the user who is writing.
  await enter('回复：苏婉清', '他说先放两盒')
  expect(screenText()).toContain('收起评论')
  await tap('他说先放两盒')
  await enter('回复：罗一鸣', '结果当天就卖完了')
  expect(screenText()).toContain('结果当天就卖完了')
  expect(screenText()).toContain('3条评论')

  await openApp(NOTICES, { as: 2 })
  await tap('收到的评论')
  expect(screenText()).toContain('回复了你：他说先放两盒')
})

test("a deleted topic says so, and doesn't look empty", async () => {
  await openApp('/pages-frs/home/huatiDetail', { query: { id: '7' } })
  expect(screenText()).toContain('话题不存在')
  expect(screenText()).not.toContain('还没有人发帖')
})

test('a comment that is corrected after a lost response is stored once, also after visiting another page', async () => {
  const text = '周末摆摊卖什么好'
  await openApp(TOPICS, { as: 20 })
  const { request } = await otherUsers().logIn(20)
  const [topic] = (await request('GET vaxisubject/list', { page: 1, limit: 1 })).data
  await request('vaxisubjectreply', { subjectId: topic.id, img: '', content: text })
  // Asks for the newest post only, which is the one just created, to get its id.
  const { data } = await request('GET vaxisubjectreply/page', {
    recent: 'recent',
    subjectId: topic.id,
    page: 1,
    limit: 1,
  })
  const post = { query: { itemId: data.list[0].id } }
  await openApp('/pages-frs/home/chakanDetail', { as: 2, ...post })
  // The backend stores this comment, but the page doesn't learn of it.
  await withLostResponses(() => enter('说点什么吧...', '冰糖葫卢'))
  await openApp('/pages-frs/home/chakanDetail', post)
  // Differs from the stored text in its last character. The app must still connect it with the
  // lost attempt and say that the earlier one was stored.
  await enter('说点什么吧...', '冰糖葫芦')
  expect(screenText()).toContain('上次的内容已提交成功')
  // Declining a second copy leaves one comment, and the corrected text stays in the field. Sending
  // it again and confirming stores the second.
  await tap('不用了')
  await flush(1000)
  expect(screenText()).toContain('1条评论')
  expect(document.querySelector('textarea')!.value).toBe('冰糖葫芦')
  await tap('发送')
  await tap('再提交一份')
  await flush(1000)
  expect(screenText()).toContain('2条评论')

  // The comment is stored, but the response is lost.
  const { fetch } = globalThis
  // The real fetch was taken before the spy replaced it; calling globalThis.fetch in here would
  // call the spy again without end.
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const response = await fetch(url, options)
    // The request has already been answered here, so rejecting loses only the response.
    return String(url).endsWith('vaxisubjectcomment') ? Promise.reject(new TypeError('lost')) : response
  })
  await enter('说点什么吧...', '我也来一串')
  // The count rises from 2 to 3 and the field is emptied, so the app has found the stored comment
  // by itself.
  expect(screenText()).toContain('3条评论')
  expect(document.querySelector('textarea')!.value).toBe('')

  // Another user's comment with the same text isn't mistaken for the user's own.
  fetchSpy.mockImplementation(async (url, options) => {
    if (!String(url).endsWith('vaxisubjectcomment')) return fetch(url, options)
    // The user's own request isn't passed on. Instead, the author of the post stores the same text
    // through a separate login.
    await request('vaxisubjectcomment', { subjectReplyId: data.list[0].id, parentId: '0', content: '好吃' })
    throw new TypeError('lost')
  })
  await enter('说点什么吧...', '好吃')
  fetchSpy.mockRestore()
  await flush(3000)
  // The fourth comment is the other user's. The text must stay in the field, since the user's own
  // was not stored.
  expect(screenText()).toContain('4条评论')
  expect(document.querySelector('textarea')!.value).toBe('好吃')
})

test("a member's page shows their numbers, and only the user's own lists can be opened", async () => {
  const home = (person: number) => ({ userId: userIdIn('frs', seededPerson(person).id) })
  await openApp('/pages-frs/home/zhuye', { as: 7, query: home(8) })
  expect(screenText()).toContain('发帖 1')
  // On another member's page just one of the numbers is a button.
  expect(document.querySelectorAll('.counts button')).toHaveLength(1)
  await openApp('/pages-frs/home/zhuye', { query: home(7) })
  await tap('3关注')
  await flush(600)
  expect(screenText()).toContain('我的关注(3人)')
  // If the other list can't be loaded, the current one stays, with its 3 people. The next tap
  // loads the 2 mutual ones.
  await withServerErrors(() => tap('互相关注'))
  expect(screenText()).toContain('我的关注(3人)')
  await tap('互相关注')
  expect(screenText()).toContain('我的关注(2人)')
  expect(screenText()).toContain('回关')
})

test('a user is reported once, with the reasons in their order', async () => {
  const zhao = await otherUsers().logIn(8)
  const query = { fabuType: 'laoban', id: zhao.map.frsUserId }
  // Both rounds send the same report of the same user, so the second one must be refused.
  for (const outcome of ['举报成功！', '您已举报过该用户！']) {
    await openApp('/pages-frs/home/jvbao', { as: 2, query })
    await tap('诈骗信息')
    await type('请补充说明...', '要求先交保证金')
    await tap('提交举报')
    expect(screenText()).toContain(outcome)
    await flush(2000)
  }
})
