/*
 * Follows users and searches and lists them through the app's pages, while `otherUsers` prepares
 * or checks the same data through direct requests. In `pmzAttention/save`, `createId` is the user
 * who follows and `userId` the one who is followed. The tests look up ids by logging in, because
 * the requests and page queries need `pmzUserId` and not the number of the test account.
 */
import { expect, test } from 'vitest'
import { openApp, otherUsers, screenText, tap, type } from '../../test/app'

const HOMEPAGE = '/pages-pmz/index/videoHomepageDetails/videoHomepageDetails'
const LISTS = '/pages-pmz/index/videoHomepageDetails/wenzhangList'

test('a user follows somebody, and appears in their list of followers', async () => {
  await openApp('/pages-pmz/user/thecharts', { as: 3 })
  const [author, friend] = [await otherUsers().logIn(8), await otherUsers().logIn(3)]
  const id = author.map.pmzUserId
  // The author follows the friend first. That is why the author's list with status 2 contains one
  // person further below, who is the viewer.
  await author.request('pmz/pmzAttention/save', { userId: friend.map.pmzUserId, createId: id })
  // The passed name is cut off on purpose. The page may show it at first, but has to replace it
  // with the full name from the backend.
  await openApp(HOMEPAGE, { as: 3, query: { videouserId: id, info: { name: '赵…', img: '' } } })
  expect(screenText()).toContain('赵明德')
  await tap('+ 关注')
  expect(screenText()).toContain('关注成功')
  expect((await friend.request('pmz/pmzAttention/selectCount', { userId: id })).data).toBe(1)

  // The only user in this list is the viewer, so there is no follow button.
  await openApp(LISTS, { as: 3, query: { status: 2, videouserId: id, name: '赵明德' } })
  expect(screenText()).toContain('关注(1)')
  expect(screenText()).not.toContain('已关注')
  // With status 1 the list holds the author's followers, so user 9 finds the friend there and can
  // follow them.
  await openApp(LISTS, { as: 9, query: { status: 1, videouserId: id, name: '赵明德' } })
  await tap('关注')
  expect(screenText()).toContain('已关注')
})

test('following a follower back shows immediately that both follow each other', async () => {
  await openApp('/pages/tabbar/my', { as: 16 })
  const [fan, me] = [await otherUsers().logIn(10), await otherUsers().logIn(16)]
  await fan.request('pmz/pmzAttention/save', { userId: me.map.pmzUserId, createId: fan.map.pmzUserId })
  const query = { guanzhustatus: 1, videouserId: me.map.pmzUserId }
  await openApp('/pages-pmz/index/videoHomepageDetails/videoHomeList', { as: 16, query })
  expect(screenText()).toContain('关注(0)')
  await tap('关注')
  expect(screenText()).toContain('互相关注')
  // The count rises from 0 to 1 without opening the page again, so the tap itself has to update
  // both the label and the tab.
  expect(screenText()).toContain('关注(1)')
})

test("private videos are only listed on their author's own tab", async () => {
  await openApp('/pages-pmz/user/thecharts', { as: 11 })
  const author = await otherUsers().logIn(11)
  const { data } = await author.request('pmz/pmzVideo/selectPage', {
    userId: author.map.pmzUserId,
    pageNo: 1,
    pageSize: 1,
  })
  const [{ id, videoTitle }] = data.list
  await author.request('pmz/pmzVideo/update', { id, videoState: '私密' })
  const covers = () =>
    [...document.querySelectorAll('.video-grid button')].map((cover) => cover.getAttribute('aria-label'))
  await openApp('/pages-pmz/tabbar/user/index', { as: 11 })
  expect(covers()).toContain(videoTitle)
  await openApp(HOMEPAGE, { as: 11, query: { videouserId: author.map.pmzUserId } })
  // The edit button proves that the page has recognised its owner. The video is therefore missing
  // because it is private, and not because the viewer counts as a stranger.
  expect(screenText()).toContain('编辑资料')
  expect(covers()).not.toContain(videoTitle)
})

test('the list of followed users can be searched', async () => {
  await openApp('/pages-pmz/index/videoHomepageDetails/videoHomeList', { as: 1, query: { guanzhustatus: 0 } })
  await type('手机号/用户名/账号', '没有这个人')
  await tap('搜索')
  expect(screenText()).toContain('没有搜索到该用户')
  // Clearing the field is enough to remove the message. No second tap on the search button is made
  // here.
  await type('手机号/用户名/账号', '')
  expect(screenText()).not.toContain('没有搜索到该用户')
})
