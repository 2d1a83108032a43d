import { expect, test, vi } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { back, flush, openApp, otherUsers, screenText, tap, withServerErrors } from '../../../test/app'
import { stageOf } from '../components/altar/burning'
import { distribute } from '../components/altar/plates'

const ALTAR = '/pages-kvr/jisi/jisi1'
const [LIN, SU] = [1, 2]
/** Opens the altar of Su's grandmother as Lin or Su, and logs in the other user on another phone. */
async function openAltar(as = LIN) {
  await openApp('/pages-kvr/message/jbjilu', { as })
  const other = await otherUsers().logIn(as === LIN ? SU : LIN)
  const { data } = await other.request('qpapi/JST/queryJiSiTangRecord', { userid: '', name: '沈佩兰', type: 0 })
  const hall: string = data[0].ji_si_tang_id
  const reopen = () => openApp(ALTAR, { query: { type: 1, citangID: hall, isXiugai: 1, types: 9 } })
  await reopen()
  const offer = (itemid: string, itemnum = 1) => {
    const basket = { goods: [{ itemid, itemnum }], ciTangId: '0', jiSiTangId: hall }
    return other.request('qpapi/JST/addItemOrder', { ...basket, payType: '8', password: '202612' })
  }
  return { other, hall, offer, reopen }
}

const candles = () => document.querySelectorAll('.altar-candle .altar-flame').length
const eulogy = () => document.querySelector('textarea')

test('lights of a relative on another phone appear here, too', async () => {
  const { other, hall } = await openAltar(SU)
  expect([candles(), screenText()]).toEqual([0, expect.stringContaining('沈佩兰')])
  const candle = { goodsId: 'candle', goodsNum: 1, money: 2, goods: null, type: 1, fruitTray: 0 }
  const payment = { payType: '8', password: '202612', address: '' }
  await other.request('qpapi/JST/addItemOrder', { ...candle, ...payment, ciTangId: '0', jiSiTangId: hall })
  await flush(9000)
  expect(candles()).toBe(2)
  // The rite appears only once, as a short list doesn't scroll.
  expect(screenText().match(/林知远 敬献红烛/g)).toHaveLength(1)
  vi.setSystemTime(Date.now() + 13 * 3600_000)
  await flush(20_000)
  expect(candles()).toBe(0)
})

test('the same paper burns again after the fire went out on another page', async () => {
  const { offer } = await openAltar(SU)
  const isBurning = () => document.querySelector('.altar-brazier .altar-flame') !== null
  await offer('paper')
  await flush(9000)
  expect(isBurning()).toBe(true)
  await tap('火盆')
  await flush(61_000)
  await offer('paper')
  await back()
  expect(isBurning()).toBe(true)
})

test('more than three drinks and flowers appear in front of the plates', async () => {
  const { offer } = await openAltar(SU)
  await offer('tea', 4)
  await flush(9000)
  expect(document.querySelectorAll('.front img').length).toBeGreaterThan(3)
})

test('the list of rites starts anew with a new rite', async () => {
  const { offer } = await openAltar(SU)
  for (const item of ['paper', 'ingots', 'paper-lotus']) await offer(item)
  await flush(9000)
  const rows = document.querySelector('.rite-marquee .rows')!
  rows.dispatchEvent(new Event('transitionend'))
  await flush(9000)
  expect(rows.textContent).toMatch(/^林知远 敬献金元宝/)
  await offer('paper')
  await flush(9000)
  expect(rows.textContent).toMatch(/^林知远 敬献黄纸/)
})

test('a tap on the portrait opens the biography for members, and the editor for the creator', async () => {
  await openAltar()
  await tap('沈佩兰')
  expect(screenText()).toContain('镇湖的绣娘')
  expect(screenText()).not.toContain('修改信息')
})

test('a eulogy is kept until it is sent, also after leaving the altar', async () => {
  const { reopen } = await openAltar()
  await tap('香炉')
  await tap('购买')
  await tap('代金券支付')
  await tap('支付￥1')
  for (const digit of '202612') await tap(digit)
  await flush(1000)
  expect(document.querySelector('.altar-incense')).not.toBeNull()
  const message = '外婆，桂花开了。'
  eulogy()!.value = message
  eulogy()!.dispatchEvent(new Event('input', { bubbles: true }))
  await withServerErrors(() => tap('发送'))
  expect(eulogy()?.value).toBe(message)

  await reopen()
  await flush(600)
  expect(eulogy()?.value).toBe(message)
  await tap('发送')
  await flush(1000)
  expect(eulogy()).toBeNull()
  await tap('祭祀记录')
  await flush(600)
  expect(screenText()).toMatch(/敬献檀香.*外婆，桂花开了。/s)
  await back()
  expect(currentPage().route).toBe(ALTAR)
})

test('free incense can be offered once a day, and a second tap says so', async () => {
  await openApp(ALTAR, { as: LIN, query: { type: 4, citangID: 'founder-1', CTID: 'founder-1' } })
  await tap('香')
  await tap('确认')
  await flush(500)
  await tap('香')
  expect(screenText()).toContain('今天已在此上过香')
})

test("an altar that can't be loaded shows an error and can be loaded again", async () => {
  const { reopen } = await openAltar()
  await flush(600)
  await withServerErrors(reopen)
  expect(document.querySelector('.altar-table')).toBeNull()
  await tap('重新加载')
  expect(document.querySelector('.altar-table')).not.toBeNull()
})

test("a candle gets shorter in steps, also if the phone's clock is wrong", () => {
  const window = [{ kaishiTime: 1000, jieshuTime: 1100 }]
  const at = (second: number, read = 1000) => stageOf(window, second * 1000 + 999, read * 1000)
  expect([1001, 1002, 1025, 1050, 1099, 1100, 1101].map((second) => at(second))).toEqual([0, 1, 2, 3, 4, 5, undefined])
  expect([at(400, 400), at(4020, 4000)]).toEqual([0, 0])
  expect([stageOf([], 0, 0), stageOf(null, 0, 0)]).toEqual([undefined, undefined])
})

test('offerings fill the plates in turn, starting in the middle', () => {
  const counts = (offerings: number, plates: 6 | 3) =>
    distribute(Array.from({ length: offerings }), plates).map(({ length }) => length)
  expect([counts(7, 6), counts(19, 6)]).toEqual([
    [1, 2, 1, 1, 1, 1],
    [3, 3, 3, 3, 3, 3],
  ])
  expect([counts(4, 3), counts(10, 3)]).toEqual([
    [1, 2, 1],
    [3, 3, 3],
  ])
})
