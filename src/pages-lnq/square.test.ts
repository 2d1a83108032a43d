/*
 * Drives the square, post, matching and ball pages through the screen and checks what they show
 * when requests fail, arrive in other formats or lose their responses. A test opens a page, acts
 * through `tap` and `type`, then reads the screen or asks the backend through a second login.
 * `newest` supplies that login with a post, so a test can query or delete the post apart from the
 * page. After each test the app returns to the login page, so a page left open doesn't run on into
 * the next test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { currentPage, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withOtherFormats,
  withoutNetwork,
  withServerErrors,
} from '../../test/app'
import { onBadConnection } from '../../test/payments'

const [LIN, SU, SONG] = [1, 2, 13]
const SQUARE = '/pages-lnq/event/event'
const POST = '/pages-lnq/event/squareDetail/squareDetail'
const MATCH = '/pages-lnq/event/exactMatch/exactMatch'
const pages = [
  SQUARE,
  '/pages-lnq/event/squareDetail/hudong',
  '/pages-lnq/mine/myDynamic/myDynamic',
  '/pages-lnq/event/exactMatch/quickMatch',
  MATCH,
]
/** Logs in a user. Returns the login and the user's latest post. */
async function newest(position: number) {
  const who = await otherUsers().logIn(position)
  const { userId } = (await who.request('lnqapi/user/getMyInfo')).data
  return { who, post: (await who.request('lnqapi/square/squaresByUserId', { userId })).data[0] }
}
afterEach(() => reLaunch('/pages/login/login'))

test("pages that couldn't be loaded show an error and never look empty", async () => {
  await openApp('/pages/login/login', { as: LIN })
  // Six pages times two kinds of failure give twelve rounds. The page is passed to `expect` as a
  // message, so a failed round names it.
  for (const page of [...pages, `${POST}?squareId=1`])
    for (const failing of [withServerErrors, withoutNetwork])
      await failing(async () => {
        await reLaunch(page)
        await flush(1000)
        expect(screenText(), page).toContain('重新加载')
        expect(screenText(), page).not.toMatch(/暂无|不存在/)
      })
})

test('posts look the same with numeric ids, codes as strings, and missing fields', async () => {
  await openApp('/pages/login/login', { as: LIN })
  const { post } = await newest(SU)
  for (const page of [...pages.filter((page) => !page.includes('quickMatch')), `${POST}?squareId=${post.squareId}`]) {
    const read = async () => {
      await reLaunch(page)
      await flush(1000)
      // At the first visit, the ball video adds an empty line.
      return screenText().trim()
    }
    // The reading in the usual format is the reference. Both readings relaunch the page, so the
    // second one has to load its data again in the other format.
    const usual = await read()
    await withOtherFormats(async () => expect(await read()).toBe(usual))
    await reLaunch('/pages/login/login')
  }
})

test('a post is liked once and commented, and its stored copy is used offline but not after its deletion', async () => {
  await openApp('/pages/login/login', { as: SONG })
  const { who: su, post } = await newest(SU)
  const { squareId, likeNum } = post
  await openApp(POST, { query: { squareId } })
  // An earlier like by this user would turn the next tap into a removal, so it is taken back
  // first.
  if (post.lnqShareLikes?.length || screenText().includes('取消点赞')) await tap('取消点赞')
  await withoutNetwork(() => tap('点赞'))
  expect(document.querySelector('[aria-label=取消点赞]')).toBeNull()
  await tap('点赞')
  const { data } = await su.request('lnqapi/square/squareId', { squareId })
  expect(document.querySelector('[aria-label=取消点赞]')?.textContent).toBe(String(data.likeNum))
  // `likeNum` was read before a possible removal: 5 with his own like goes to 4 and back to 5,
  // while 5 without it becomes 6.
  expect(data.likeNum).toBeGreaterThanOrEqual(likeNum)

  await type('走心，说点好听的...', '在哪里学的？')
  await tap('发送')
  expect(screenText()).toContain('在哪里学的？')
  // The comment is stored, but the response is lost.
  const { fetch } = globalThis
  // The real `fetch`, taken before the spy replaced it, runs first, so the backend handles the
  // POST before its response is dropped. Other methods keep their response.
  const connection = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const response = await fetch(url, options)
    return options?.method === 'POST' ? Promise.reject(new TypeError('lost')) : response
  })
  await type('走心，说点好听的...', '学费多少？')
  await tap('发送')
  await flush(1000)
  connection.mockRestore()
  expect(screenText()).toContain('学费多少？')
  expect(document.querySelector('textarea')!.value).toBe('')
  await back()

  // Offline, the text can come only from this copy, which the page finds through `storageKey`.
  storage.set('square_detail_x', post)
  await withoutNetwork(() => openApp(POST, { query: { squareId, storageKey: 'square_detail_x' } }))
  expect(screenText()).toContain(post.content)
  expect(storage.get('square_detail_x')).toBe('')
  await back()
  await su.request(`lnqapi/square/delById/${squareId}`)
  // The first opening used up the copy, so it is stored again. This time the backend can answer
  // that the post is gone, and that answer must win over the copy.
  storage.set('square_detail_x', post)
  await openApp(POST, { query: { squareId, storageKey: 'square_detail_x' } })
  expect(screenText()).toContain('动态不存在或已删除')
  expect(screenText()).not.toContain(post.content)
})

test('a like and a favourite can be removed although their responses were lost', async () => {
  await openApp('/pages/login/login', { as: SONG })
  const { squareId, userId } = (await newest(SU)).post
  const tapWithoutResponse = (button: string) =>
    onBadConnection(
      (url, _body, isDone) => (isDone && /likeOrCancel|addOrDel/.test(url) ? 'lost' : undefined),
      () => tap(button),
    )
  await openApp(POST, { query: { squareId } })
  if (document.querySelector('[aria-label=取消点赞]')) await tap('取消点赞')
  await tapWithoutResponse('点赞')
  // The button must already offer the removal here, although the response to the like was lost.
  await tap('取消点赞')
  expect(document.querySelector('[aria-label=取消点赞]')).toBeNull()

  // She is already a favourite.
  await openApp('/pages-lnq/index/userDetail', { query: { userid: userId } })
  await tap('更多')
  await tapWithoutResponse('取消收藏')
  await tap('更多')
  await tap('收藏')
  expect(screenText()).toContain('收藏成功')
  await tap('更多')
  expect(screenText()).toContain('取消收藏')
})

test('her ball is thrown after the video, and he only loses after an answer', async () => {
  await openApp(SQUARE, { as: SU })
  await withoutNetwork(() => tap('点击去抛'))
  const su = await otherUsers().logIn(SU)
  // The failed attempt must not use up the day's ball, so the backend still allows a throw for the
  // same user.
  expect((await su.request('lnqapi/ball/is/send')).data).toBe(true)
  await tap('点击去抛')
  expect((await su.request('lnqapi/ball/is/send')).message).toBe('当日已抛过')
  await tap('关闭')

  await openApp('/pages/login/login', { as: SONG })
  // A visit without answers must not show the video or cost him the ball: the next visit still
  // leads to a user's page.
  await withoutNetwork(() => reLaunch(SQUARE).then(() => flush(1000)))
  expect(document.querySelector('.ball-video')).toBeNull()
  await reLaunch(SQUARE)
  await flush(1000)
  await tap('关闭')
  expect(currentPage().route).toBe('/pages-lnq/index/userDetail')
})

test('members search users, and the criteria are kept for the next search', async () => {
  await openApp(MATCH, { as: LIN })
  await tap('去查看')
  expect(screenText()).toContain('晚晴')
  await back()
  expect(screenText()).toContain('精准匹配')

  // The criteria are sent through a separate login, so the form below can't have them from input
  // on the page.
  await (
    await otherUsers().logIn(LIN)
  ).request('lnqapi/user/matchUserPage', { province: '32', city: '05', education: '3', minAge: 20 })
  await openApp(MATCH)
  await flush(500)
  // The values are read from the textareas themselves. The codes 32 and 05 must appear there as
  // the names of the province and city.
  const shown = () => [...document.querySelectorAll<HTMLInputElement>('.match textarea')].map(({ value }) => value)
  expect(shown()).toContain('江苏省 苏州市')
  expect(screenText()).toContain('20岁')

  await openApp(MATCH, { as: SONG })
  await tap('去查看')
  expect(screenText()).toContain('会员专享')
})
