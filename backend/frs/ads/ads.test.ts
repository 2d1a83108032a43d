import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { addPaper } from '../../shared/request/papers'
import { DAY } from '../../shared/time/paid-periods'
import { timeText } from '../../shared/time/times'
import { seededPerson } from '../../seed/people'
import { openBackends } from '../../testing'
import { ads } from './ads'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

const HOUR = 3600_000
const CITY = '440300'
const ad = { type: 1, imgVideo: '/seed/food-04.jpg', title: '街角面馆开张', content: '头三天半价', cityId: CITY }

async function logIn(position: number) {
  const { request, order } = await backends.logIn(position)
  addPaper(`/uploads/licence-${position}.jpg`, seededPerson(position))
  /** Returns the paid price, or the code of a refusal. */
  const buy = async (type: string, params: object): Promise<string | number> => {
    const { code, data: orderNumber } = await order('vaxienterorder/createOrder', { type, params })
    if (code) return code
    const { data } = await request('vaxienterorder/payEnterOrder', { payType: '3', orderNumber })
    return `${(await backends.payOnPhone(data.payinfo)).cents / 100}元`
  }
  return { request, buy }
}
const publishedAds = async () =>
  (await backends.request('GET vaxiadspublish/page', { status: 1, cityId: CITY })).data.list

test('an advertiser pays the fee and publishes; others see the ad until its period ends', async () => {
  const su = await logIn(2)
  const company = {
    companyName: '苏记面馆',
    brandName: '苏记',
    areaId: '440305',
    phone: '13800000002',
    email: 'su@example.cn',
    companyQualification: '/uploads/licence-2.jpg',
  }
  const { data: id } = await su.request('POST vaxiads', { ...company, status: 1 })
  expect((await su.request('GET vaxiads/getInfo')).data).toBeNull()
  expect((await su.request('GET vaxiads/getInfo', { unpaid: 1 })).data).toMatchObject({ id, brandName: '苏记' })
  expect(await su.request('POST vaxiads', company)).toMatchObject({ code: 500, msg: '数据库中已存在该记录', data: id })
  expect(await su.request('POST vaxiadspublish', ad)).toMatchObject({ code: 500 })

  expect(await su.buy('4', { adsId: id })).toBe('99元')
  expect((await su.request('GET vaxiads/getInfo')).data).toMatchObject({ actualArea: '广东省-深圳市-南山区' })
  const { id: adsPublishId } = (await su.request('POST vaxiadspublish', ad)).data
  expect(await publishedAds()).toEqual([])
  expect(await su.buy('3', { adsPublishId, days: '365天' })).toBe(500)
  expect(await su.buy('4', { adsPublishId, days: '1天' })).toBe(500)
  expect(await su.buy('3', { adsPublishId, days: '3天' })).toBe('29元')
  // An ad can't be pinned for longer than it is published.
  expect(await su.buy('4', { adsPublishId, days: '7天' })).toBe(500)
  expect(await su.buy('3', { adsPublishId, days: '7天' })).toBe('59元')
  expect(await publishedAds()).toMatchObject([{ id: adsPublishId, title: ad.title }])
  expect(await su.buy('4', { adsPublishId, days: '7天' })).toBe('99元')
  expect(await su.buy('4', { adsPublishId, days: '7天' })).toBe(500)
  expect(await (await logIn(3)).buy('3', { adsPublishId, days: '7天' })).toBe(500)
  vi.setSystemTime(Date.now() + 10 * DAY + 1)
  expect(await publishedAds()).toEqual([])
})

test('an ad is pinned for all paid days, also if others are booked for later', async () => {
  const zhao = await logIn(8)
  const { id: adsPublishId } = ads.first({ personId: seededPerson(8).id })!
  ads.change(adsPublishId, { paidUntil: Date.now() + 7 * DAY - HOUR })
  const pin = (days: string, startTime = '') => zhao.buy('4', { adsPublishId, days, startTime })
  const remaining = async () => {
    const { data } = await zhao.request('GET vaxiadspublish/page', { isMe: 1 })
    return data.list[0].remainingTime
  }
  const start = timeText(Date.now() + 3 * DAY)
  expect(await pin('3天', start)).toBe('49元')
  expect(await remaining()).toBe(`剩余7天，${start.slice(5, 10)}起置顶`)
  expect(await pin('7天')).toBe(500)
  expect(await pin('3天')).toBe('49元')
  expect(await pin('1天')).toBe('19元')
  expect(await remaining()).toBe('剩余7天，置顶7天')
  expect(await pin('1天')).toBe(500)
  for (let day = 1; day <= 7; day++) {
    vi.setSystemTime(Date.now() + DAY - 1000)
    const { data } = await backends.request('GET vaxiadspublish/page', { cityId: '110100' })
    expect(data.list[0]?.id).toBe(adsPublishId)
  }
})

test("a complaint is only visible to the ad's owner, and ends with an accepted appeal", async () => {
  const [guo, other] = [await logIn(19), await logIn(4)]
  const [{ id: adsPublishId }] = (await guo.request('GET vaxiadspublish/page', { publishType: 1, isMe: 1 })).data.list
  const report = { type: 2, publishType: 1, adsPublishId, reasonId: '2046135002663538689-1', message: '图片与实物不符' }
  expect(await other.request('POST vaxicomplaint', report)).toMatchObject({ code: 0 })
  const secondReport = { ...report, publishType: 7, reasonId: '', reasonName: '其他', message: '再说一遍' }
  expect(await other.request('POST vaxicomplaint', secondReport)).toMatchObject({ msg: '数据库中已存在该记录' })

  const complaints = async ({ request }: typeof guo) => (await request('GET vaxicomplaint/page', { type: 2 })).data.list
  expect(await complaints(other)).toEqual([])
  const [{ id }] = await complaints(guo)
  const appeal = { type: 1, adsPublishId: id, message: '图片是现场拍的' }
  expect(await other.request('POST vaxicomplaint', { ...appeal, img: '/uploads/licence-4.jpg' })).toMatchObject({
    code: 500,
  })
  const before = (await complaints(guo)).length
  // Refused, because the picture belongs to the app and wasn't uploaded.
  expect(await guo.request('POST vaxicomplaint', { ...appeal, img: '/seed/faces/1.jpg' })).toMatchObject({
    msg: '请上传凭证',
  })
  expect(await guo.request('POST vaxicomplaint', { ...appeal, img: '/uploads/licence-19.jpg' })).toMatchObject({
    code: 0,
  })
  const appeals = async ({ request }: typeof guo) => (await request('GET vaxicomplaint/page', { type: 1 })).data.list
  expect(await appeals(guo)).toMatchObject([{ type: 1, adsPublishId: id }])
  expect(await appeals(other)).toEqual([])
  await vi.advanceTimersByTimeAsync(60_000)
  expect([await complaints(guo), await appeals(guo)].map(({ length }) => length)).toEqual([before - 1, 0])

  await other.request('POST vaxicomplaint', report)
  const [{ id: second }] = await complaints(guo)
  await guo.request('POST vaxicomplaint', { ...appeal, adsPublishId: second, img: '/uploads/licence-19.jpg' })
  await guo.request('DELETE vaxiadspublish', [adsPublishId])
  expect(await appeals(guo)).toEqual([])
})
