/*
 * Drives the ad routes of a backend as logged-in people and follows an ad through order, payment,
 * upload, display, pause and end. The id from `order` goes to `pay` and then to `show`, because a
 * later step is refused while an earlier one is missing. The clock is faked and stands still until
 * a test moves it, so days of display and reviews pass at once. Each test opens its own backend
 * and starts without ads.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { addPaper } from '../shared/request/papers'
import { DAY } from '../shared/time/paid-periods'
import { notices } from '../shared/talk/notices'
import { timeText } from '../shared/time/times'
import { openBackends } from '../testing'
import { ads } from './ads'
import { appeal, complainAbout } from './ad-complaints'
import { adMoney } from './advertisers'
import { videos } from './videos'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // Other timers and promises stay real, so requests still complete while the clock stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
  // Leaves no ads but the test's own, as `adShown` and the totals depend on whatever ads exist.
  ads.find().forEach(({ id }) => ads.remove({ id }))
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

/**
 * Type 3 costs 79 yuan and lasts 7 days in `ads.ts`; the amounts and dates below rely on that.
 */
const [ADVERTISER, BY_VIEW, SEVEN_DAYS] = [19, 1, 3]
const HANGZHOU = '330000,330100,330106'
/**
 * `adShown` isn't a pure read: the request marks the ad as seen, so the next call can return
 * another one. It gives undefined if no ad matches.
 */
async function caller(position: number) {
  const { request } = await backends.logIn(position)
  const call = (path: string, data: object | string = {}) => request('pmz/' + path, data as object)
  return { call, adShown: async () => (await call('pmzAdvertisingPublish/selectByAdvVideo')).data.videoTitle }
}
type Caller = Awaited<ReturnType<typeof caller>>

const form = {
  area: ',,',
  site: '全国',
  periodOfStart: '2000-01-01 00:00:00',
  payType: 0,
  price: 79,
  videoName: '新书上架',
  hobby: '绘本,科学',
  advType: '201',
  type: SEVEN_DAYS,
}
/**
 * Returns the ad's id, or the message if the order is refused, so that tests can check either.
 */
const order = async ({ call }: Caller, changes: object = {}) => {
  const { data, message } = await call('pmzAdvertisingPublish/save', { ...form, ...changes })
  return data ? (data.id as string) : message
}
/**
 * Returns the message if the payment is refused, otherwise completes it. `money` is in yuan and
 * has to equal the package's price.
 */
async function pay({ call }: Caller, orderId: string, money: number) {
  const { data, message } = await call('alipay/getModelOrderInfoSign', { money, orderId, type: 7, paymentMode: 2 })
  if (!data) return message
  await backends.payOnPhone(data.orderStr)
}
/**
 * Writes the video straight into the table, without an upload request. `isAd` must be true, or the
 * ad refuses the video, and a private video would keep the ad hidden.
 */
function addVideo(position: number, title = form.videoName) {
  const { id: personId, regionCode: code } = seededPerson(position)
  const files = { address: '/seed/videos/01.mp4', cover: '/seed/videos/01.jpg' }
  const kind = { isPrivate: false, isAd: true, isReprint: false, categories: [], latitude: '', longitude: '' }
  return videos.add({ personId, title, code, ...files, ...kind }).id
}
/**
 * Publishes the ad with the response of the upload step, as the app does. The first time fixes the
 * ad's end; repeating it with a new video keeps that end.
 */
async function show(who: Caller, id: string, title?: string) {
  const videoId = addVideo(ADVERTISER, title)
  const { data } = await who.call('pmzAdvertisingPublish/update', { id, videoId })
  expect((await who.call('pmzAdvertisingPublish/putawayAndDelete', data)).code).toBe('200')
  return videoId
}

test('a paid ad runs for its days from the upload of its video', async () => {
  const [guo, reader, refused] = [await caller(ADVERTISER), await caller(12), await caller(7)]
  expect(await order(refused)).toContain('未通过')
  expect(await order(reader)).toContain('请先申请')
  // The price in the order is ignored. Paying 1 yuan is refused, because the package costs 79.
  const id = await order(guo, { price: 1 })
  expect(await pay(guo, id, 1)).toContain('价格已变为79.00元')
  expect((await guo.call('pmzAdvertisingPublish/update', { id, videoId: addVideo(ADVERTISER) })).code).toBe(500)
  expect((await guo.call('pmzAdvertisingPublish/selectPage', {})).data.total).toBe(0)
  await pay(guo, id, 79)
  expect((await guo.call('pmzAdvertisingPublish/delete', id)).code).toBe(500)
  // Three days without a video cost nothing, as the end is still 0. All 7 days remain once the ad
  // is shown below.
  vi.setSystemTime(Date.now() + 3 * DAY)
  expect((await guo.call('pmzAdvertisingPublish/selectPage', {})).data.list[0].remainingTime).toBe('待上传视频')
  expect((await guo.call('pmzAdvertisingPublish/update', { id, videoId: addVideo(12) })).code).toBe(500)
  await show(guo, id)
  expect((await guo.call('pmzAdvertisingPublish/selectById', id)).data).toMatchObject({
    remainingTime: '剩余7天',
    status: 0,
  })
  expect((await reader.call('pmzAdvertisingPublish/putawayAndDelete', { id, status: 1 })).code).toBe(500)
  expect(await reader.adShown()).toBe(form.videoName)
  const state = async () => (await guo.call('pmzAdvertisingPublish/selectById', id)).data.remainingTime
  // Deleting the video doesn't stop the days, since the end was fixed when the ad was first shown.
  await guo.call('pmzVideo/delete', ads.get(id)!.videoId)
  expect(await state()).toBe('待上传视频，剩余7天')
  await show(guo, id)
  // This lands exactly on the end, which already counts as over.
  vi.setSystemTime(Date.now() + 7 * DAY)
  expect(await reader.adShown()).toBeUndefined()
  // The end is checked before the missing video, so the state no longer asks for an upload.
  await guo.call('pmzVideo/delete', ads.get(id)!.videoId)
  expect(await state()).toBe('已结束')
})

test('ads rotate among matching viewers, and are hidden during a complaint', async () => {
  const [guo, near, far] = [await caller(ADVERTISER), await caller(6), await caller(2)]
  const place = async (title: string, changes: object) => {
    const id = await order(guo, { videoName: title, ...changes })
    await pay(guo, id, 79)
    return show(guo, id, title)
  }
  await place('杭州', { area: HANGZHOU })
  const videoId = await place('全国', {})
  // The ad for the whole country is newer and comes first, then the one for Hangzhou. After both
  // have been seen the newest is shown again, hence twice 全国.
  expect([await near.adShown(), await near.adShown(), await near.adShown()].sort()).toEqual(['全国', '全国', '杭州'])
  expect(await far.adShown()).toBe('全国')
  // The only known interest in this text is 烘焙, while the ad is for 绘本 and 科学. The text after it
  // adds 科学 and matches again.
  await far.call('user/update', { hobby: '周末做烘焙', remark: '' })
  expect(await far.adShown()).toBeUndefined()
  await far.call('user/update', { hobby: '科学和烘焙', remark: '' })
  expect(await far.adShown()).toBe('全国')

  await guo.call('pmzVideo/update', { id: videoId, videoState: '私密' })
  expect(await far.adShown()).toBeUndefined()
  // The list is newest first, so this is the ad for the whole country.
  const [hidden] = (await guo.call('pmzAdvertisingPublish/selectPage', {})).data.list
  expect(hidden.remainingTime).toContain('私密')
  await guo.call('pmzVideo/update', { id: videoId, videoState: '公开' })

  const report = { type: 0, videoId, rid: 0, content: '夸大效果', img: '/seed/baby-01.jpg', status: 0 }
  // Refused, because the picture belongs to the app and wasn't uploaded.
  expect((await far.call('pmzVideoContentReport/save', report)).message).toBe('请至少上传一张图片凭证')
  const { id: img } = addPaper('/uploads/papers/proof.jpg', seededPerson(2))
  expect((await far.call('pmzVideoContentReport/save', { ...report, img })).code).toBe('200')
  expect((await far.call('pmzVideoContentReport/save', { ...report, img })).message).toBe('您已举报过')
  expect(notices.first({ personId: seededPerson(2).id }, { newest: true })?.text).toContain('自动暂停展示')
  // Lets the review of the complaint finish; its approval freezes the advertiser.
  await vi.advanceTimersByTimeAsync(60_000)
  expect((await guo.call('pmzAdvertiserEnter/is/dongjie')).data).toBe(1)
  expect([await near.adShown(), await far.adShown()]).toEqual([undefined, undefined])
  expect(await order(guo)).toContain('被投诉')
  const { list } = (await guo.call('pmzAdvertisingPublish/selectPage', {})).data
  expect(list[0].remainingTime).toBe('暂停展示')
  // This is the appeal. Its approval after another review lifts the freeze.
  await guo.call('pmzComplaint/save', { message: '有检测报告', phone: '13800000019', status: '2' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await far.adShown()).toBe('全国')
})

test('ads that are paid by days get back the days of a pause, also if they would have ended', async () => {
  const guo = await caller(ADVERTISER)
  const place = async (changes: object, price = 79) => {
    const id = await order(guo, { periodOfStart: '2000-01-01 00:00:00', ...changes })
    await pay(guo, id, price)
    await show(guo, id)
    return id
  }
  const start = Date.now()
  const inDays = (days: number) => timeText(start + days * DAY)
  // Runs from day 0 to 3, so it is over before the pause.
  const ended = await place({ type: 2 }, 39)
  vi.setSystemTime(start + 4 * DAY)
  // Runs from day 4 to 11, so it would end during the pause.
  const running = await place({})
  // Runs from day 9 to 16, so it would start during the pause.
  const booked = await place({ periodOfStart: inDays(9) })
  // Runs from day 30 to 37, which the pause doesn't touch.
  const later = await place({ periodOfStart: inDays(30) })

  // The pause lasts ten days, from day 5 to day 15.
  vi.setSystemTime(start + 5 * DAY)
  const { id: personId } = seededPerson(ADVERTISER)
  complainAbout(personId)
  await vi.advanceTimersByTimeAsync(60_000)
  vi.setSystemTime(start + 15 * DAY)
  const { list } = (await guo.call('pmzAdvertisingPublish/selectPage', {})).data
  const states = new Map(
    list.map(({ id, remainingTime }: { id: string; remainingTime: string }) => [id, remainingTime]),
  )
  expect([ended, running].map((id) => states.get(id))).toEqual(['已结束', '暂停展示'])
  appeal(personId)
  await vi.advanceTimersByTimeAsync(60_000)
  // Rounding absorbs the minute that each review takes.
  const daysLeft = (id: string) => Math.round((ads.get(id)!.endsAt - Date.now()) / DAY)
  // Counted from day 15: the first still ended on day 3 (3 - 15 = -12). The running one gets 10
  // days back (21 - 15 = 6), the booked one the 6 days since its start (22 - 15 = 7), and the last
  // one none (37 - 15 = 22).
  expect([ended, running, booked, later].map(daysLeft)).toEqual([-12, 6, 7, 22])
})

test("each visit is charged once, until the advertiser's balance is used up", async () => {
  const [guo, reader] = [await caller(ADVERTISER), await caller(12)]
  const { id: personId } = seededPerson(ADVERTISER)
  adMoney.take(personId, adMoney.balance(personId), '清空')
  const id = await order(guo, { type: BY_VIEW })
  await pay(guo, id, 50)
  // The payment added 5000 cents. This leaves 100, enough for two views at 50 cents.
  adMoney.take(personId, 4900, '其他广告')
  const videoId = await show(guo, id)
  const watch = ({ call }: Pick<Caller, 'call'>) => call('pmzAdvertisingPublish/advertisingClickExpense', { videoId })
  await watch(guo)
  // A guest's request, without a login, costs the advertiser nothing.
  await watch({ call: (path, data) => backends.request('pmz/' + path, data as object) })
  await watch(reader)
  // Free, because it follows the paid view within 30 minutes.
  await watch(reader)
  expect(adMoney.balance(personId)).toBe(50)
  vi.setSystemTime(Date.now() + DAY)
  // The second paid view brings the balance to 0, below the price of a view, so the ad is taken
  // down.
  await watch(reader)
  expect(adMoney.balance(personId)).toBe(0)
  expect(await reader.adShown()).toBeUndefined()
  expect((await guo.call('pmzAdvertisingPublish/putawayAndDelete', { id, status: 0 })).message).toContain('余额不足')
  const [notice] = (await guo.call('notice/getAll', { pageNo: 1, pageSize: 1 })).data.list
  expect(notice.noticeContent).toContain('已下架')
})
