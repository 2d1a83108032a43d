/*
 * Watches videos as a visitor, a viewer, an author and a child, and checks what each of them may
 * see and do. `find` asks the backend without logging in, so it shows what is public. The tests
 * combine this with the pages: a change is made by tapping and then confirmed by a request, or
 * prepared by a request and then looked for on the screen.
 */
import { expect, test } from 'vitest'
import { endSession } from '@/common/session'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap, withoutNetwork } from '../../test/app'

const LANTERNS = '元宵节放灯，爷爷讲的老故事'
const find = async (videoTitle: string) => {
  const { data } = await otherUsers().request('pmz/pmzVideo/selectPage', { pageNo: 1, pageSize: 50, videoTitle })
  return data.list
}

test('a list plays from the tapped video, and keeps likes and favourites', async () => {
  await openApp('/pages-pmz/index/indextab', { query: { selectId: 3, storeName: '元宵', viodidnex: 0 } })
  expect(screenText()).toContain(LANTERNS)
  // Nobody is logged in yet. The like must lead to a request to log in.
  await tap('点赞')
  expect(screenText()).toContain('请先登录账号！')

  const [video] = await find('元宵')
  // The position in `viodidnex` is outdated, so the id has to find the video.
  await openApp('/pages-pmz/index/indextab', { as: 16, query: { selectId: 3, viodidnex: 1, id: video.id } })
  expect(screenText()).toContain(LANTERNS)

  await openApp('/pages-pmz/index/mesgvioindex', { as: 16, query: { id: video.id } })
  const likes = String(video.likeCount)
  await withoutNetwork(() => tap('点赞'))
  // The failed like must not stay in the count, which has to show the old number again.
  expect(screenText()).toContain(likes)
  await tap('点赞')
  await tap('收藏')
  expect(screenText()).toContain('收藏成功！')
  const me = await otherUsers().logIn(16)
  const mine = { userId: (await me.request('pmz/user/getUser')).data.buyerUserId, pageNo: 1, pageSize: 5 }
  for (const list of ['selectLikeVideoByUser', 'selectCollectVideoByUser']) {
    const { data } = await me.request(`pmz/pmzVideo/${list}`, mine)
    // Both lists hold just this video. Its count is higher by one, although the like was tapped
    // twice, because the first tap never reached the backend.
    expect(data.list).toMatchObject([{ id: video.id, likeCount: video.likeCount + 1 }])
  }
  await tap('分享')
  await tap('举报')
  expect(screenText()).toContain('投诉举报')
})

test('in the history, too, a tap on the profile picture opens the author', async () => {
  const [{ id, userId }] = await find('元宵')
  await openApp('/pages/tabbar/my', { as: 16 })
  // The history entry is made by a direct request, so the test doesn't depend on when a page
  // records a video as watched.
  await (await otherUsers().logIn(16)).request('pmz/pmzVideoRecord/save', { videoId: id })
  await openApp('/pages-pmz/tabbar/history', { as: 16 })
  await tap(LANTERNS)
  await tap('作者主页')
  expect(currentPage()).toMatchObject({
    route: expect.stringContaining('videoHomepageDetails'),
    query: { videouserId: userId },
  })
})

test('an author can make a video private, is told that others cannot open it, and can delete it', async () => {
  const query = { selectId: 3, storeName: '元宵', viodidnex: 0 }
  await openApp('/pages-pmz/index/indextab', { as: 15, query })
  await tap('更多')
  await tap('权限')
  expect(screenText()).toContain('当前权限：公开')
  await tap('私密 · 仅自己可见')
  expect(screenText()).toContain('修改成功')
  // The search is made without an account, so a private video must be missing from it.
  expect(await find('元宵')).toEqual([])
  await openApp('/pages-pmz/index/indextab', { query })
  expect(screenText()).toContain('还没有视频')

  const author = await otherUsers().logIn(15)
  const userId = (await author.request('pmz/user/getUser')).data.buyerUserId
  // The list with `selectId` 0 shows the videos of one user. Opened by the author, it still
  // contains the private video, which the search above no longer finds.
  await openApp('/pages-pmz/index/indextab', { as: 15, query: { selectId: 0, videouserId: userId, viodidnex: 1 } })
  await tap('更多')
  await tap('复制链接')
  expect(screenText()).toContain('私密视频只有您自己能打开')
  // Closes the notice about the private link first, because the menu has to be opened again for
  // deleting.
  await tap('取消')
  await tap('更多')
  await tap('删除')
  await tap('确定')
  expect(screenText()).toContain('删除成功！')
  await flush(1500)
  expect(screenText()).not.toContain(LANTERNS)
})

test('youth mode allows watching and liking, but hides comments and gifts', async () => {
  const child = await otherUsers().logIn(18)
  // Youth mode is switched on by a request before the app opens, so the page has to learn about it
  // from the account.
  expect(await child.request('vj/teen?type=1', { password: '123456', passwordAgain: '123456' })).toMatchObject({
    code: 200,
  })
  await openApp('/pages-pmz/index/indextab', { as: 18, query: { selectId: 3, viodidnex: 0 } })
  // The selector matches the end of the label, so it also finds a button for taking a favourite
  // back. It proves that a video is shown, without which the missing buttons below would mean
  // nothing.
  expect(document.querySelector('[aria-label$="收藏"]')).toBeTruthy()
  for (const button of ['评论', '送礼物', '分享']) expect(document.querySelector(`[aria-label="${button}"]`)).toBeNull()
  // The restriction belongs to the child's account. Once the session has ended, the comment button
  // has to return.
  endSession()
  await flush(500)
  await openApp('/pages-pmz/index/indextab', { query: { selectId: 3, viodidnex: 0 } })
  expect(document.querySelector('[aria-label="评论"]')).not.toBeNull()
})

test("a list that couldn't be loaded doesn't look empty", async () => {
  await withoutNetwork(() => openApp('/pages-pmz/index/indextab', { query: { selectId: 3, viodidnex: 0 } }))
  // A failed request must not be shown as an empty result, since the user would then not know that
  // trying again helps.
  expect(screenText()).not.toContain('还没有视频')
  await tap('重新加载')
  // The second argument is printed if the check fails, so the report shows what was on the screen
  // instead.
  expect(document.querySelector('[aria-label$="收藏"]'), screenText()).toBeTruthy()
})
