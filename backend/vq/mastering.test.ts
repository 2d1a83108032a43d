/*
 * Follows a new master from the application through payment and approval to the public profile and
 * the hall of orders. A second user tries to pay for the master, looks at the profile and adds it
 * to the favourites.
 */
import { expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

const backends = openBackends()

const picture = '/pages-vq/static/shifu/sfz1.png'
/**
 * `identity` ends in a wrong check digit. It differs from the valid number below only in this last
 * character, so the first application must fail.
 */
const form = {
  header: picture,
  name: '何新',
  phone: '13800000016',
  sex: '男',
  identity: '32059919880412001X',
  xianCode: '320508',
  xueli: '高中',
  experience: '五年管道维修',
  positiveldentity: picture,
  negativeldentity: picture,
  wtSidList: [{ id: '403' }, { id: '101' }],
}

test('a master pays once, is found after the approval, and is listed in favourites', async () => {
  // Timers are faked before the payment starts the review, so that its waiting time can be skipped
  // below.
  vi.useFakeTimers()
  const [newcomer, customer] = [await backends.logIn(16), await backends.logIn(2)]
  const apply = (changes = {}) => newcomer.request('vqapp/shifurenzheng/addShenfenzheng', { ...form, ...changes })
  expect(await apply()).toMatchObject({ msg: '请输入正确身份证号' })
  const identity = '320599198804120017'
  const { data: first } = await apply({ identity })
  // Applying again before paying changes the same master, but places a second order at the same
  // price.
  const { data } = await apply({ identity, name: '何小新' })
  expect(data.money).toBe(first.money)

  const pay = (orderNumber: string) =>
    newcomer.request('vqapp/shifuorder/zhifushifujiedan', { orderNumber, paymentMethod: 3 })
  expect(await customer.request('vqapp/shifuorder/zhifushifujiedan', { orderNumber: data.orderNumber })).toMatchObject({
    code: 500,
  })
  await backends.payOnPhone((await pay(data.orderNumber)).data)
  // The other order paid for the same master, so this one is refused too.
  expect(await pay(first.orderNumber)).toMatchObject({ msg: '订单已支付' })
  const { data: own } = await newcomer.request('vqapp/waiter/search', { isSpecial: 0 })
  expect(own).toMatchObject({ name: '何小新', isChecked: 1 })

  const look = () => customer.request('vqapp/waiter/waiterIntro', { wId: own.id })
  expect(await look()).toMatchObject({ msg: '该师傅已停止服务' })
  await vi.advanceTimersByTimeAsync(16_000)
  await customer.request(`vqapp/waiterCollection/addCollection/${own.id}`)
  const { data: seen } = await look()
  expect(seen).toMatchObject({ wrealname: '何小新', isCollection: 1 })
  // Searches the whole reply, so the number is found under any field name.
  expect(JSON.stringify(seen)).not.toContain(identity)

  const { data: hall } = await newcomer.request('vqapp/waiterOrderJieDan/jiedandating', { isSpecial: 0 })
  const groups = hall.map(({ woOnename }: { woOnename: string }) => woOnename)
  expect(groups).toEqual(expect.arrayContaining(['水电管道', '保洁收纳']))
  vi.useRealTimers()
})
