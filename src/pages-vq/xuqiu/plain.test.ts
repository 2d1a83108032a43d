/*
 * Plays one repair order through the customer's and the master's pages against a stub backend that
 * answers with as little as possible. All handlers share one order object: those that change
 * something record what they were sent and merge a new status into the order, and later reads
 * return it. The first test compares the recorded requests after each stage, and the second reuses
 * the order in the state it was left in.
 */
import { expect, test } from 'vitest'
import { flush, openApp, screenText, tap, type } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'

/** An order with numeric ids and missing fields. */
const order: Record<string, unknown> = {
  woId: 7,
  woMid: 11,
  woOnename: '家电维修',
  woTowname: '空调维修',
  woMphone: '13800000001',
  woLatitude: '31.3169',
  woLongitude: '120.6353',
  woContent: '',
  woOrderCreatetime: '2026-12-23 10:00',
  isWaiterShow: 1,
}
/**
 * Collects the bodies of recorded calls in order. The test empties it with splice(0) at each
 * comparison, so every stage is compared only with its own requests.
 */
const requests: object[] = []
/**
 * Builds a handler that records its input, merges the change into the shared order and answers
 * null. The pages therefore learn the new state only by loading the order again.
 */
const respondWith =
  (change: object) =>
  (data: object): null => {
    requests.push(data)
    Object.assign(order, change)
    return null
  }
const address = {
  id: 3,
  title: '家',
  name: '林知远',
  sex: '先生',
  phone: '13800000001',
  address: '江苏省苏州市姑苏区平江路128号',
  addressInfo: '3幢502室',
  sheng: '江苏省',
  shengc: '320000',
  shi: '苏州市',
  shic: '320500',
  xian: '姑苏区',
  xianc: '320508',
  longitude: 120.6353,
  latitude: 31.3169,
}

/**
 * During the first test woStatus runs through 1 (deposit paid), 5 (accepted), 2 (master has paid),
 * 6 (amount entered), 3 (customer has paid) and 4 (rated). The details name the master only for
 * type 0 and status 2.
 */
const at = stubBackend({
  paths: {
    'POST vqapp/member/selectMember': () => ({
      id: 11,
      nickname: '林知远',
      phone: '138',
      money: '500',
      zhifupassword: 'x',
    }),
    'GET vqapp/address/get': () => [address],
    'POST vqapp/waiterOrder/createWaiterOrder': (form) => {
      // The form and the order use different names for the same values, so they are renamed before
      // the merge. The form itself is what gets recorded, and the returned fee of 20 comes back
      // later as paymoney.
      const { name: woMname, address: woAddress, appointmentTime } = form
      respondWith({ woMname, woAddress, appointmentTime })(form)
      return { orderid: 7, fuwufei: 20 }
    },
    'POST vqapp/member/fuwudingjin': respondWith({ woStatus: 1 }),
    'GET vqapp/waiterOrder/list': () => ({ records: [order] }),
    'GET vqapp/waiterOrder/detailWaiterOrder': ({ type }) =>
      Number(type) === 0 && order.woStatus === 2
        ? { orderinfo: order, waiter_info: { wrealname: '周大勇', wphone: '13800000004' } }
        : { orderinfo: order },
    'POST vqapp/member/offlinePaymentApplication': respondWith({ offlinePayment: 3 }),
    'POST vqapp/member/payWaiterOrder': respondWith({ woStatus: 3 }),
    'POST vqapp/waiterServiceEvaluate/save': respondWith({ woStatus: 4 }),

    'POST vqapp/waiterOrderJieDan/jiedandating': () => [order],
    'GET vqapp/waiterOrderJieDan/waterOrderlist': () => [order],
    'GET vqapp/waiterOrderJieDan/waiterjiedan': respondWith({ woStatus: 5 }),
    'GET vqapp/parameter/getByKey': ({ key }) => ({ value: key.endsWith('money') ? 8 : 80 }),
    'POST vqapp/enterOrder/createOrder': () =>
      Response.json({ code: '0', data: 'U9', map: { days: '0', hours: '0', minutes: '14', seconds: '30' } }),
    'POST vqapp/enterOrder/payWaiterOrder': respondWith({ woStatus: 2, woMphone: '13800000001' }),
    'POST vqapp/waiterOrderJieDan/wanChengDaiZhiFuZhuangTai': respondWith({ woStatus: 6, woRealmoney: 180 }),
  },
})
/**
 * The digits are tapped one at a time, and no button follows the sixth. The wait covers the
 * payment and the page change after it.
 */
const payPassword = async () => {
  for (const digit of '202612') await tap(digit)
  await flush(2500)
}

test('an order works from the form to the rating at a backend that returns little data', async () => {
  await openApp('/pages-vq/xuqiu/dingdan', { as: 1, at, query: { id: 301, name: '空调维修' } })
  await tap('地址')
  await tap('家')
  ;[...document.querySelectorAll<HTMLElement>('[placeholder="请选择上门时间"]')].at(-1)!.click()
  await flush(500)
  await tap('20:00-22:00')
  await tap('确定')
  await tap('立即下单并支付')
  await tap('余额支付')
  await tap('确定')
  await payPassword()
  // The form sends the address under other names: addressInfo as pickerText, longitude as jingdu
  // and latitude as weidu, without the id. The title '家' that remains in place is overridden below
  // by the name of the service.
  const { id: _, addressInfo: pickerText, longitude: jingdu, latitude: weidu, ...place } = address
  expect(requests.splice(0)).toEqual([
    {
      ...place,
      pickerText,
      jingdu,
      weidu,
      typeid: '301',
      title: '空调维修',
      appointmentTime: expect.stringMatching(/^\d{4}-\d\d-\d\d 20:00-22:00$/),
      appointmentTimeshijian: '',
      remark: '',
      imgs: '',
    },
    { orderid: '7', userid: '11', wxcode: '', paymoney: 20, paytype: 'yue', paypassword: '202612' },
  ])

  await openApp('/pages-vq/master/preempt', { query: { isSpecial: 0 } })
  await tap('立即抢单')
  // The same text is tapped twice, but the comparison below allows only one request to accept the
  // order.
  await tap('立即抢单')
  await flush(1000)
  await openApp('/pages-vq/master/order', { query: { isSpecial: 0 } })
  expect(screenText()).toContain('待处理')
  await tap('家电维修空调维修')
  await tap('点击获取电话')
  await flush(500)
  // The time comes from the map in the answer of createOrder, 0 hours and 14 minutes. The seconds
  // are left out because they run on.
  expect(screenText()).toMatch(/支付剩余时间\s*00时14分/)
  await tap('积分支付')
  await tap('立即支付')
  await flush(1500)
  expect(screenText()).toContain('退单')
  // U9 is the order number from createOrder, and 80 is what getByKey answers for a key that
  // doesn't end in "money".
  expect(requests.splice(0)).toEqual([
    { orderid: '7', isSpecial: '0' },
    { paymoney: '80', password: '', payType: '5', orderNumber: 'U9' },
  ])

  await openApp('/pages-vq/xuqiu/order')
  await tap('服务进行中')
  expect(screenText()).toMatch(/师傅已接单.*周大勇\s*13800000004/s)
  await tap('线上支付')
  // The customer can't pay yet because the master hasn't entered an amount. Entering 180 below
  // sets woRealmoney and status 6, which makes the settlement possible.
  expect(screenText()).toContain('请耐心等待师傅输入金额')
  await openApp('/pages-vq/master/details', { query: { id: 7, isSpecial: 0 } })
  await tap('作业结束，收银')
  await type('请输入', '180')
  await tap('发起收款')
  await flush(1500)

  await openApp('/pages-vq/xuqiu/orderDetail', { query: { id: 7 } })
  await tap('结算订单')
  await flush(500)
  await tap('立即支付')
  await payPassword()
  // Opened again so that the page loads the order with status 3, which offers the rating.
  await openApp('/pages-vq/xuqiu/orderDetail', { query: { id: 7 } })
  await tap('评价订单')
  await tap('提交评价')
  await flush(1500)
  expect(order.woStatus).toBe(4)
  // The first entry is the choice to pay online, sent before there was an amount. The score is 4
  // although no star was tapped, so it is the form's initial value.
  expect(requests.splice(0)).toEqual([
    { worderid: '7', offlinePayment: 3 },
    { orderid: '7', woRealmoney: '180' },
    { worderid: '7', paymoney: '180', paytype: 'yue', paypassword: '202612' },
    { score: 4, orderId: '7' },
  ])
})

test('an order without a subcategory shows only its category, also in the customer service', async () => {
  // Changes the shared order, which still has the status from the test above.
  order.woTowname = null
  for (const url of ['xuqiu/order', 'xuqiu/orderDetail', 'master/order', 'master/preempt', 'user/service'] as const) {
    await openApp(`/pages-vq/${url}`, { as: 1, at, query: { id: 7 } })
    if (url === 'user/service') {
      await tap('发订单给客服')
      await tap('Novaru订单问题')
    }
    // The lookahead rejects a category followed by a dangling "-" or by the word "null", as in
    // "家电维修-" or "家电维修null".
    expect(screenText()).toMatch(/家电维修(?!-|null)/)
  }
})
