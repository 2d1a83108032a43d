/*
 * Runs the video pages against a backend that omits counts and answers many requests with null.
 * The stubs write each change to `sent`, in order, so the test can compare the exact ids and
 * amounts that the pages send. The same video appears in two lists under different ids, and the
 * second half checks that actions in the history reach the video and not the history entry.
 */
import { expect, test } from 'vitest'
import { navigateTo } from '@/platform/navigation'
import { back, flush, openApp, screenText, tap, type } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'

const [ME, AUTHOR, READER] = [14, 21, 22]
const video = { id: 31, userId: AUTHOR, userName: '小河', videoAddress: 'https://films.example/31.mp4', flag: '' }
const remark = { userId: READER, userName: '大树', createTime: '2026-01-02 09:05:00', isLike: 0 }
/**
 * `childrenNum` is what offers 展开1条回复. The stub for `selectTree` then returns `reply` for a
 * request with a parent, and `first` for one without.
 */
const first = { ...remark, id: 41, content: '在哪里拍的？', childrenNum: 1 }
const reply = { ...remark, id: 42, content: '河边吧', parentId: first.id }
const gift = { id: 51, giftName: '风车', giftImg: '/seed/gifts/1.png', price: 30, renqizhi: 20, earnings: 0.1 }

const sent: [path: string, data: unknown][] = []
/**
 * Returns an object with a single stub, so that it can be spread into `paths`. The answer is null,
 * which the pages have to accept as success.
 */
const recordRequest = (path: string) => ({
  [`POST pmz/${path}`](data: unknown) {
    sent.push([path, data])
    return null
  },
})
const at = stubBackend({
  paths: {
    'POST pmz/pmzVideo/selectPagePush': ({ pageNo }) => ({ list: pageNo === 1 ? [video] : [] }),
    // Entries in the history have their own ids. The video's id is in `videoId`.
    'POST pmz/pmzVideoRecord/selectPage': () => ({
      list: [{ ...video, id: 61, videoId: video.id, commentCount: 7 }],
      total: 1,
    }),
    'POST pmz/pmzVideoComment/selectTree': ({ parentId }) => ({ list: [Number(parentId) ? reply : first], total: 1 }),
    'GET pmz/user/getUser': () => ({
      buyerUserId: ME,
      name: '小雨',
      headImage: '/seed/home-08.jpg',
      state: 1,
      giftCoin: 12,
    }),
    'POST pmz/pmzAutoResponse/findSensitiveByWord': () => null,
    'POST pmz/pmzGift/selectList': () => [gift],
    'POST pmz/pmzGiftOrder/selectCountByGiftType': () => null,
    'POST pmz/pmzVideoGift/giveVideoGift'(data) {
      // The gift is recorded before it is refused, so `sent` also shows what the page asked for in
      // a failed attempt.
      sent.push(['give', data])
      return Response.json({ code: 500, message: '金币不足' }, { status: 500 })
    },
    ...recordRequest('pmzVideoLike/save'),
    ...recordRequest('pmzVideoLike/deleteByVideoId'),
    ...recordRequest('pmzAttention/save'),
    ...recordRequest('pmzVideoComment/save'),
  },
})

test('a video can be liked, commented and given gifts at a backend that returns little data', async () => {
  await openApp('/pages-pmz/index/index', { as: 1, at })
  await tap('点赞')
  // The video comes without a like count. It has to be treated as 0, so that one like gives 1 and
  // not an invalid number.
  expect(document.querySelector('[aria-label="取消点赞"]')?.textContent).toBe('1')
  document.querySelector<HTMLElement>('[aria-label="关注"]')!.click()
  await flush()
  expect(screenText()).toContain('关注成功')

  await tap('评论')
  await type('快来积极发言吧~', '真好看')
  await tap('发送')
  await tap('展开1条回复')
  await tap(reply.content)
  await type('回复:大树', '是湖边')
  await tap('发送')
  document.querySelector<HTMLElement>('.van-overlay')!.click()
  await flush(500)

  await tap('送礼物')
  await tap('风车')
  await tap('增加')
  await tap('增加')
  await tap('赠送')
  await tap('确定')
  // Three gifts at 30 coins cost 90. With a balance of 12, 90 - 12 = 78 are missing.
  expect(screenText()).toContain('余额12金币（还差78）')

  const writer = { videoId: '31', userId: '14', userName: '小雨', userImg: '/seed/home-08.jpg' }
  // The answer is given to reply 42, but its `parentId` is 41, the comment at the top. Only
  // `replyUserId` and `replyUserName` tell whom it is meant for.
  const recipient = { parentId: '41', replyUserId: '22', replyUserName: '大树' }
  // The amounts are totals for three gifts: 3 × 20 = 60 and 3 × 0.1 = 0.3. Plain multiplication in
  // JavaScript gives 0.30000000000000004, which wouldn't match.
  const givenGift = {
    giftId: '51',
    giftName: '风车',
    giveCount: 3,
    videoId: '31',
    createId: '14',
    userId: '21',
    renqizhi: 60,
    earnings: 0.3,
  }
  // `splice(0)` also empties the list, so the comparison further below sees only the requests made
  // from the history.
  expect(sent.splice(0)).toMatchObject([
    ['pmzVideoLike/save', { createId: '14', videoId: '31', userId: '21' }],
    ['pmzAttention/save', { userId: '21', createId: '14' }],
    ['pmzVideoComment/save', { ...writer, content: '真好看' }],
    ['pmzVideoComment/save', { ...writer, content: '是湖边', ...recipient }],
    ['give', givenGift],
  ])

  await navigateTo('/pages-pmz/index/indextab', { selectId: 6, viodidnex: 0, id: '31' })
  await flush(400)
  await tap('点赞')
  await tap('取消点赞')
  // The history entry has the id 61. Both requests must name 31, the id of the video itself.
  expect(sent).toEqual([
    ['pmzVideoLike/save', { createId: '14', videoId: '31', userId: '21' }],
    ['pmzVideoLike/deleteByVideoId', { text: '31' }],
  ])
  await back()
  // The first page had no comment count for this video. After going back it shows the 7 that came
  // with the history entry.
  expect(document.querySelector('[aria-label="评论"]')?.textContent).toBe('7')
})
