/*
 * Takes a housekeeping company from registration through the listing fee to an accepted and billed
 * order, against a small in-memory backend. Its handlers share the variables of this module:
 * registering fills `company`, and changes to the order are written into `order`, so later pages
 * read what earlier ones sent. The stages build on each other and can't be reordered. Request
 * bodies collect in `requests`, which is emptied after the registration and after the payment, so
 * that each assertion sees only its own stage.
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap, type } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'

/** The company that this backend has stored. Undefined until it registers. */
let company: Record<string, unknown> | undefined
/** The company's state: 0 waiting for approval, 2 waiting for the listing fee. */
let review = 0
const order: Record<string, unknown> = {
  woId: 7,
  woStatus: 1,
  woMid: 12,
  woOnename: '保洁收纳',
  woTowname: '日常保洁',
  woMname: '苏婉清',
  woMphone: '13800000002',
  woAddress: '平江路128号',
  woLatitude: '31.3169',
  woLongitude: '120.6353',
  woContent: '',
  appointmentTime: '2026-12-24 08:00-10:00',
  companyGetTime: { days: '0', hours: '1', minutes: '30', seconds: '0' },
}
const requests: object[] = []
const place = {
  name: '平江路',
  address: '江苏省苏州市姑苏区平江路1号',
  adcode: '320508',
  pname: '江苏省',
  cityname: '苏州市',
  adname: '姑苏区',
  location: '120.621,31.351',
}

/**
 * Some handlers return a complete `Response` and so choose the envelope themselves, with `code` as
 * the string '0' in one place and the number 1 in another. The others return bare values.
 */
const at = stubBackend({
  paths: {
    'GET /phone/map/v3/place/around': () => Response.json({ status: '1', pois: [place] }),
    'POST file/imageUploadUrl': () => ({ data: 'https://files.test/a.png' }),
    'POST vqapp/house/myInfo': () =>
      company
        ? Response.json({ code: '0', msg: '', data: company, map: { type: review } })
        : Response.json({ code: 1 }),
    'POST vqapp/Company/companyno1': (form) => {
      // The stored company is the submitted form plus an id. That id comes back as `caId: '5'` in
      // the payment.
      requests.push(form)
      company = { ...form, id: 5 }
      return null
    },
    'GET vqapp/companyTimeLimitMoney/getList': () => [{ id: 1, intro: '三个月', money: 299, days: 90 }],
    'POST vqapp/enterOrder/createOrder': (form) => (requests.push(form), 'U9'),
    'POST vqapp/enterOrder/payWaiterOrder': (payment) => (requests.push(payment), 'text for the payment'),
    'GET /phone/pay': () => Response.json({ subject: '企业端口费', cents: 29900, paid: false }),
    'POST /phone/pay': () => Response.json({}),
    'POST vqapp/house/isBanding': () => ({ ...company, verifyStatus: 2 }),

    'GET vqapp/house/getWaiterOrderList': () => [order],
    'GET vqapp/house/getWOInfo': () => ({ waiterOrder: order }),
    'POST vqapp/house/acceptOrder': () => void (order.woStatus = 8),
    'POST vqapp/house/updOrder': (change) => {
      requests.push(change)
      // Merges the change into the shared object, so the next read of the list or the details has
      // the new status.
      Object.assign(order, change)
    },
  },
})

/**
 * Adds one picture from the album. The permission is confirmed only if the question appears, so
 * the helper works with and without it.
 */
async function addPicture() {
  document.querySelector<HTMLElement>('.page:last-of-type .single [aria-label^="添加"], [aria-label^="添加"]')!.click()
  await flush(500)
  await tap('从相册中选择')
  if (screenText().includes('允许')) await tap('允许')
  await flush(500)
}

test('a company registers and accepts an order at a backend that returns little data', async () => {
  // Replaces the file dialog: a click on an input gives it a PNG and fires `change`. `files` is
  // defined as a property that can't be redefined, so a second click on the same element would
  // throw.
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['x'], 'a.png', { type: 'image/png' })] })
    this.dispatchEvent(new Event('change'))
  })
  Object.assign(URL, { createObjectURL: () => 'blob:a', revokeObjectURL() {} })
  await openApp('/pages-vq/management/settled', { as: 1, at, query: { businessType: 1 } })
  // Logo, both sides of the identity card, and the licence.
  for (let picture = 0; picture < 4; picture++) await addPicture()
  await type('请填写企业名称', '新居家政')
  await type('请填写联系人名称', '何新')
  await type('请填写公司联系电话', '13800000016')
  await type('请填写法人名称', '何新')
  await type('请填写法人身份证号', '320599198804120017')
  await type('请输入详细信息', '两个人的小公司，做事仔细。')
  const fields = [...document.querySelectorAll('.van-field')]
  fields
    .find((field) => field.textContent!.includes('企业地址'))!
    .querySelector('textarea')!
    .click()
  await flush(500)
  await tap('平江路')
  await tap('提交')
  await flush(1500)
  // The chosen place has the district code 320508, and the form must contain the city code 320500.
  expect(requests.splice(0)).toMatchObject([
    {
      businessType: 1,
      fullName: '新居家政',
      province: '江苏省',
      pcitycode: '320500',
      companyVideos: [],
      companyImgs: '',
    },
  ])

  await openApp('/pages-vq/management/settled', { query: { businessType: 1 } })
  expect(screenText()).toContain('审核中')
  await flush(500)
  review = 2
  await openApp('/pages-vq/management/settled', { query: { businessType: 1 } })
  await tap('去支付')
  await flush(500)
  await tap('立即支付')
  await tap('确认支付')
  await flush(1500)
  // The fee of 299 and its 90 days come from the single entry of the price list, and 'U9' is what
  // `createOrder` returned.
  expect(requests.splice(0)).toEqual([
    { money: '299', role: '3', type: '2', params: { caId: '5', days: 90 } },
    { payType: '3', orderNumber: 'U9', prove: '' },
  ])

  await openApp('/pages-vq/management/index', { query: { businessType: 1, current: 1 } })
  await flush(500)
  // The order starts with 1 hour and 30 minutes. Some time has passed after the flush, so the
  // minutes already show 29.
  expect(screenText()).toMatch(/接单倒计时：\s*01时29分/)
  await tap('立即接单')
  await flush(500)
  await tap('立即接单')
  await flush(1000)
  await tap('分享到微信')
  await tap('发送')
  await flush(1000)
  await tap('线上支付')
  await type('请输入', '260')
  await tap('发起收款')
  await flush(1000)
  expect(screenText()).toContain('等待用户支付')
  const money = { woRealmoney: '260', woSendmoney: '260' }
  // `acceptOrder` sets status 8 without recording a request, so only the two updates to 2 and 6
  // appear. The amount is typed once but sent in both money fields.
  expect(requests).toEqual([
    { woId: '7', woStatus: 2 },
    { woId: '7', woStatus: 6, offlinePayment: 3, ...money },
  ])
})
