/*
 * Tests the altar routes through real requests, while most offerings are created directly with
 * holdRite, so that payments play no part. Before each test, the clock is frozen, three users log
 * in and the shared hall id is loaded. Time passes only where a test moves the clock, which is how
 * the tests control expiry, the change of day and the order of offerings.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'
import { people } from '../shared/request/people'
import { notices } from '../shared/talk/notices'
import { holdRite } from './offerings'

type Caller = Awaited<ReturnType<typeof backends.logIn>>
const backends = openBackends()
const HOUR = 3600_000
let lin: Caller
let su: Caller
let stranger: Caller
/** Hall for Su's grandmother. Lin is a member. */
let hall = ''

beforeEach(async () => {
  // Only Date is faked. Timers stay real, so requests that depend on them can still finish.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-01T10:00:00+08:00') })
  ;[lin, su, stranger] = [await backends.logIn(1), await backends.logIn(2), await backends.logIn(16)]
  const { data } = await su.request('qpapi/JST/queryJiSiTangRecord', { userid: '', name: '沈佩兰', type: 0 })
  hall = data[0].ji_si_tang_id
})

const loadAltar = async (caller: Caller, id = hall) =>
  (await caller.request('qpapi/JST/queryJSTSacrifice', { jstId: id })).data
const idOf = (phone: string) => people.first({ phone })!.id
/**
 * The candle is always Lin's, whoever looks at the altar later. The order id follows from the
 * hours: lightCandle(4) creates "order-4", which a test can then name when it writes a eulogy.
 */
const lightCandle = (hours: number, count = 1) =>
  holdRite({ altarId: hall, hallId: hall, personId: idOf('13800000001'), orderId: `order-${hours}` }, [
    { place: 'candle', name: '红烛', icon: '', count, hours },
  ])

test('a second candle burns after the first one, and relatives see both', async () => {
  // The altar reports seconds, while the clock counts milliseconds.
  const now = Date.now() / 1000
  lightCandle(2)
  lightCandle(3, 2)
  const { laZhuEndTime, jsItemsLaZhu } = await loadAltar(su)
  // The burning times add up: one candle of 2 hours and two of 3 hours make 2 + 2 × 3 = 8 hours,
  // counted from the first one.
  expect([laZhuEndTime, jsItemsLaZhu.at(-1)]).toEqual([1, { kaishiTime: now, jieshuTime: now + 8 * 3600 }])
  // At exactly 8 hours, the candles must already be out.
  vi.setSystemTime(Date.now() + 8 * HOUR)
  expect(await loadAltar(su)).toMatchObject({ laZhuEndTime: 0, jsItemsLaZhu: [] })
})

test('only the family can open an altar, its picture and its eulogies', async () => {
  lightCandle(1)
  expect(await stranger.request('qpapi/JST/queryJSTSacrifice', { jstId: hall })).toMatchObject({ code: 400 })
  expect(await stranger.request('qpapi/JST/QueryJiSiJiLu', { id: hall })).toMatchObject({ code: 400 })
  expect(await stranger.request('qpapi/JST/queryJstBuild', { jiSiTangId: hall })).toMatchObject({ code: 400 })

  const eulogy = { orderId: 'order-1', message: '外婆，我们来看您了。' }
  // Su manages the hall, but the offering is Lin's, and a eulogy can be written only by the person
  // who made the offering.
  expect(await su.request('qpapi/JST/updateJiYu', eulogy)).toMatchObject({ code: 400 })
  await lin.request('qpapi/JST/updateJiYu', eulogy)
  const { data: rites } = await su.request('qpapi/JST/QueryJiSiJiLu', { id: hall })
  expect(rites[0]).toEqual({ item: '林知远 敬献红烛', time: '2027-03-01 10:00', message: eulogy.message })

  const portrait = { id: (await loadAltar(su)).id, image: '/seed/memorials/01.jpg', type: 1 }
  // Lin may enter the altar, but changing the portrait takes a manager.
  expect(await lin.request('qpapi/JST/updateImage', portrait)).toMatchObject({ code: 400 })
  // Su has the right to change the portrait, so this refusal is due to the picture, which lies on
  // another host.
  expect(
    await su.request('qpapi/JST/updateImage', { ...portrait, image: 'https://elsewhere.example/x.png' }),
  ).toMatchObject({ code: 400 })
  expect(await su.request('qpapi/JST/updateImage', portrait)).toMatchObject({ code: 200 })
  expect((await loadAltar(lin)).icon).toBe(portrait.image)
  const uploaded = `/uploads/${'0'.repeat(32)}.jpg`
  // A full address of an uploaded file is accepted, but just its path is stored, as the next check
  // shows.
  await su.request('qpapi/JST/updateImage', { ...portrait, image: `http://app${uploaded}` })
  expect((await loadAltar(lin)).icon).toBe(uploaded)
})

test("a member's rites are visible to managers", async () => {
  lightCandle(1)
  const rites = (caller: Caller, viewedUser: unknown) =>
    caller.request('qpapi/JS/queryJiSiRecord', { id: hall, viewedUser })
  const { data: members } = await su.request('qpapi/JST/queryJSTManage', { id: hall })
  // Role 9 is the creator and role 1 an ordinary member.
  const [creator, member] = [9, 1].map((role) => members.find(({ type }: { type: number }) => type === role))
  // Before Su opens the list of Lin's offerings, jsLog contains her id. Loading the list below
  // removes it, so the second look at the members has to come last.
  expect(member.jsLog).toEqual([creator.userId])
  const { data: own } = await rites(lin, member.userId)
  expect(own).toContainEqual(expect.objectContaining({ item: '林知远 敬献红烛' }))
  expect((await rites(su, member.userId)).data).toEqual(own)
  // Access works in one direction: the lower role can't load the list of the higher one.
  expect(await rites(lin, creator.userId)).toMatchObject({ code: 400 })
  const { data: seen } = await su.request('qpapi/JST/queryJSTManage', { id: hall })
  expect(seen.find(({ type }: { type: number }) => type === 1).jsLog).toEqual([])
})

test('incense is free once a day at an altar, and at three altars in total', async () => {
  const offer = async (jstId: string) => (await lin.request('qpapi/Songhua/gosonghua', { jstId, ctId: jstId })).code
  const left = async () => (await lin.request('qpapi/Songhua/gethuaUserId')).data
  // Both requests are under way at the same time, yet just one may succeed, and it uses up one of
  // the three altars.
  expect(await Promise.all(['founder-1', 'founder-1'].map(offer))).toEqual([200, 400])
  expect(await left()).toBe(2)
  expect((await loadAltar(stranger, 'founder-1')).jsItemsX).toHaveLength(1)
  // The second and third altars use up the rest of the day's incense, so the fourth altar is
  // refused although nothing was offered there.
  expect([await offer('founder-2'), await offer('public-1'), await offer('founder-3')]).toEqual([200, 200, 400])
  // One second after midnight, the count starts again and yesterday's incense has burnt out.
  vi.setSystemTime(new Date('2027-03-02T00:00:01+08:00'))
  expect(await left()).toBe(3)
  expect((await loadAltar(stranger, 'founder-1')).jsItemsX).toBeNull()
})

test('a eulogy finds its offering although the response to the payment was lost', async () => {
  vi.setSystemTime(new Date('2027-03-05T10:00:00+08:00'))
  lightCandle(1)
  // This free incense is newer than the paid candle. The eulogy must skip it and go to the candle.
  await lin.request('qpapi/Songhua/gosonghua', { jstId: hall })
  const write = (message: string) => lin.request('qpapi/JST/updateJiYu', { orderId: '', message })
  expect(await write('外婆安好。')).toMatchObject({ code: 200 })
  const { data: rites } = await su.request('qpapi/JST/QueryJiSiJiLu', { id: hall })
  expect(rites.slice(0, 2)).toMatchObject([
    { item: '林知远 敬献清香一炷', message: '' },
    { item: '林知远 敬献红烛', message: '外婆安好。' },
  ])
})

test("free incense can't have a eulogy, whatever order id is sent", async () => {
  const caller = await backends.logIn(3)
  await caller.request('qpapi/Songhua/gosonghua', { jstId: 'public-1' })
  // String() turns each of these values, or the fallback for a missing one, into an empty order
  // id. The route then looks for a paid offering, and the free incense must not match.
  for (const orderId of ['', [''], [], [[]], [null], null, undefined])
    expect(await caller.request('qpapi/JST/updateJiYu', { orderId, message: '广告' })).toMatchObject({ code: 400 })
})

test('the author of a eulogy who wants to die learns at once whom to call', async () => {
  // Each call lights a new candle first, because a eulogy without an order id needs a paid
  // offering that has none yet. The notice is looked up by its title alone, so the harmless
  // message has to be tried before the alarming one.
  const helpAfter = async (message: string) => {
    lightCandle(1)
    await lin.request('qpapi/JST/updateJiYu', { orderId: '', message })
    return notices.first({ personId: idOf('13800000001'), title: '请马上求助' })?.text
  }
  expect(await helpAfter('外婆，我们都很想您，愿您安息。')).toBeUndefined()
  expect(await helpAfter('药已经买好，今晚就来陪你。')).toContain('12356')
})

test('eulogies stay readable after hundreds of later offerings', async () => {
  lightCandle(4)
  await lin.request('qpapi/JST/updateJiYu', { orderId: 'order-4', message: '外婆，桂花开了。' })
  for (let count = 0; count < 301; count++) {
    // Moving the clock by a millisecond makes each offering newer than the one before. They share
    // the id "order-2", so the eulogy for "order-4" stays on its own offering.
    vi.setSystemTime(Date.now() + 1)
    lightCandle(2)
  }
  const { data: rites } = await su.request('qpapi/JST/QueryJiSiJiLu', { id: hall })
  expect(rites).toContainEqual(expect.objectContaining({ message: '外婆，桂花开了。' }))
})

test('the newest offerings come first, as a table shows only 18', async () => {
  const offer = (icon: string, count: number) =>
    holdRite({ altarId: hall, hallId: hall, personId: idOf('13800000001') }, [
      { place: 'plate', name: '供品', icon, count, hours: 1 },
    ])
  // The rice alone fills the 18 places, so the fish is visible only if newer offerings are put
  // first.
  offer('rice', 18)
  vi.setSystemTime(Date.now() + 1)
  offer('fish', 1)
  const { jsItems } = await loadAltar(su)
  expect(jsItems.slice(0, 2)).toEqual([{ icon: 'fish' }, { icon: 'rice' }])
})
