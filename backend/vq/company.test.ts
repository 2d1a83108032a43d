/*
 * Takes one housekeeping company through its whole life over the HTTP routes: application,
 * approval, paid listing, a published service, a paid top place, expiry and withdrawal. One user
 * owns the company and another acts as the customer, so each step can be checked from both sides.
 * The clock is simulated, and the steps depend on each other: every stage relies on the records
 * and the time left by the one before it.
 */
import { expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { addPaper } from '../shared/request/papers'
import { openBackends } from '../testing'
import { companies } from './companies'

const backends = openBackends()

const picture = '/pages-vq/static/shifu/sfz1.png'
/**
 * Business type 1 is `HOUSEKEEPING`, so approval alone isn't enough: `stageOf` reports the company
 * as unpaid until `listedUntil` is set.
 */
const form = {
  businessType: 1,
  logo: picture,
  fullName: '新居家政',
  memberName: '何新',
  contactsPhone: '13800000016',
  legalPerson: '何新',
  shenFenZheng: '320599198804120017',
  address: '江苏省苏州市姑苏区平江路1号',
  citycode: '320508',
  latitude: 31.351,
  longitude: 120.621,
  businessLicense: picture,
  idcardFrount: picture,
  idcardVerso: picture,
  companyIntro: '两个人的小公司，做事仔细。',
}
const service = {
  title: '日常保洁',
  salaryLow: 80,
  salaryUp: 150,
  vcId: '101',
  keyWords: ['自带工具'],
  serviceImgs: [picture],
  serviceDate: '周一至周五',
  serviceTime: '08:00-18:00',
  serviceCity: '苏州市',
  serviceIntro: '<p>两小时起</p>',
}

test('a company is approved, pays for its listing, publishes, and gets a paid top place', async () => {
  // Only the date and timeouts are simulated, so other timers still run. Approval happens in a
  // timeout, which is why the test advances the clock by 16 seconds instead of waiting.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date('2026-12-23T02:00:00Z') })
  const [he, customer] = [await backends.logIn(16), await backends.logIn(2)]
  const call = (path: string, data?: object) => he.request('vqapp/' + path, data)
  const state = async () => (await call('house/myInfo')).map?.type
  expect(await call('Company/companyno1', form)).toMatchObject({ code: 0 })
  // A user has at most one company of each type, so sending the same form again is refused.
  expect(await call('Company/companyno1', form)).toMatchObject({ msg: '您已经提交过入驻申请' })
  expect(await state()).toBe(0)
  await vi.advanceTimersByTimeAsync(16_000)
  expect(await state()).toBe(2)

  const { data: company } = await call('house/myInfo')
  // 1 means approved but unpaid, and publishing a service is refused in this stage.
  expect((await call('house/isBanding')).data.verifyStatus).toBe(1)
  expect(await call('house/addOrUpdService', { ...service, cid: company.id })).toMatchObject({
    msg: '企业服务已到期，请先续费',
  })
  // Creates an order and pays it with the same user. The result is that of the payment, which for
  // `payType` 3 is the text that `payOnPhone` needs.
  const buy = async (type: string, params: object, payment: object) => {
    const { data: orderNumber } = await he.order('vqapp/enterOrder/createOrder', { type, params })
    return call('enterOrder/payWaiterOrder', { orderNumber, ...payment })
  }
  addPaper('/uploads/transfer.png', seededPerson(16))
  await buy('2', { caId: company.id, days: 90 }, { payType: '4', prove: '/uploads/transfer.png' })
  await vi.advanceTimersByTimeAsync(16_000)
  // `remainingDays` is rounded up, so the seconds that have passed since the payment still leave
  // 90.
  expect((await call('house/isBanding')).data).toMatchObject({ verifyStatus: 2, remainingDays: 90 })

  const { data: id } = await call('house/addOrUpdService', { ...service, cid: company.id })
  const { data: details } = await customer.request('vqapp/house/getServiceInfo', { id })
  expect(details).toMatchObject({ title: '日常保洁', company: { fullName: '新居家政' } })
  // The identity number is in the company's record, but customers must not get it with the
  // service.
  expect(JSON.stringify(details)).not.toContain(form.shenFenZheng)
  expect(await customer.request('vqapp/house/addOrUpdService', { id, state: 1 })).toMatchObject({ code: 500 })

  const { frames } = backends.open('phone/inbox', '')
  await customer.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  // Both users announce the service, but `toMatchObject` also compares the length of the array, so
  // exactly one notification may arrive.
  for (const user of [customer, he]) await user.request('vqapp/appMessage', { type: 5, pid: id })
  expect(frames).toMatchObject([{ title: '新服务', payload: { type: '5', zhiweiId: id } }])

  // Without a start time, no order is created for the top place.
  const { data: order } = await he.order('vqapp/enterOrder/createOrder', { type: '4', params: { fwId: id, days: '2' } })
  expect(order).toBeFalsy()
  const top = async () => (await call('house/getList', { cid: company.id, type: 2 })).data.length
  // The top place is bought on 23 December for the 25th, so the list of top services stays empty
  // at first.
  const { data: text } = await buy('4', { fwId: id, days: '1', startTime: '2026-12-25 00:00:00' }, { payType: '3' })
  await backends.payOnPhone(text)
  expect(await top()).toBe(0)
  // A second, newer service comes first in both lists until the paid top place starts. Without it,
  // the effect of the top place couldn't be seen.
  const { data: newer } = await call('house/addOrUpdService', { ...service, cid: company.id })
  async function firstServices() {
    const rows = async (path: string, data: object): Promise<{ id: string; serviceId: string; type: number }[]> =>
      (await customer.request('vqapp/home/' + path, data)).data
    const home = (await rows('homePage', { refresh: 1, address: '苏州市' })).find(({ type }) => type === 4)!
    const [near] = await rows('searchNearbyPage', { type: 2, latitude: 31.351, longitude: 120.621 })
    return [home.id, near.serviceId]
  }
  expect(await firstServices()).toEqual([newer, newer])
  // This is one second past midnight on 25 December in China (UTC+8), just after the start time of
  // the top place. One day later, it has ended.
  vi.setSystemTime(new Date('2026-12-24T16:00:01Z'))
  expect(await top()).toBe(1)
  expect(await firstServices()).toEqual([id, id])
  vi.setSystemTime(new Date('2026-12-25T16:00:01Z'))
  expect(await top()).toBe(0)

  const { listedUntil } = companies.get(company.id)!
  // A time in the past, but not 0, is what `unlisted` looks for. The newer service would come
  // first again by now, so its absence shows that the expired listing hides it.
  companies.change(company.id, { listedUntil: Date.now() - 1 })
  expect(await firstServices()).not.toContain(newer)
  companies.change(company.id, { listedUntil })

  await call('house/addOrUpdService', { id, state: 1 })
  expect(await customer.request('vqapp/house/getServiceInfo', { id })).toMatchObject({ msg: '该服务已下架' })
  vi.useRealTimers()
})
