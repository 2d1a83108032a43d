/*
 * Runs the app against a stubbed backend and checks the exact data that it sends for uploads,
 * payments, withdrawals and ads. The handlers in `paths` answer with fixed data, and
 * `recordRequest` keeps what they receive in `sent`, where the tests look it up. Variables such as
 * `isDown`, `isOffline`, `password` and `storage` change the answers during a test. They live as
 * long as the module, so the tests depend on their order: the last one pays with the password that
 * the withdrawal test has set.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, screenText, tap, type } from '../../test/app'
import { stubSavedVideo } from '../../test/files'
import { stubBackend } from '../../test/stub-backend'

const FILM = '/saved/film'
const STORAGE = `${location.origin}/uploads/films`
const ADDRESS = 'https://films.example/1.mp4'
/** The latest data of each request, by a short name. */
const sent: Record<string, Record<string, unknown>> = {}
/**
 * Takes a name and an answer, and returns the handler. A path can therefore use it directly, or
 * call it after a check of its own, as the withdrawal does.
 */
const recordRequest =
  (path: string, data: unknown = null) =>
  (request: Record<string, unknown>) => {
    sent[path] = request
    return data
  }
let storage = 'ALI'
let password = ''
let isDown = true
/** Whether the phone can't reach the payment service. */
let isOffline = false
let isCharged = false
/**
 * The list of companies returns this very object, so a test that changes `auditType` changes the
 * next answer.
 */
const company = {
  id: 31,
  enterpriseName: '小鹿绘本馆',
  name: '小鹿',
  advType: 4,
  zizhi: 'https://a.example/1.jpg,https://a.example/2.jpg,https://a.example/3.jpg',
  site: '浙江省-杭州市-西湖区',
  area: '330000,330100,330106',
  phone: '13800000001',
  email: 'a@example.com',
  auditType: 2,
  remark: '照片模糊',
}
const at = stubBackend({
  paths: {
    'GET pmz/user/getUser': () => ({
      buyerUserId: 14,
      name: '小雨',
      balance: 100,
      paymentCode: 1,
      aliUserId: 8,
      site: '杭州',
    }),
    'GET pmz/pmzVideo/oss/policy': () => ({
      type: storage,
      host: STORAGE,
      dir: 'pmz/',
      policy: 'p',
      accessid: 'a',
      signature: 's',
    }),
    // The video is uploaded, but the response is lost.
    'POST /uploads/films': (form) => (recordRequest('storage')(form), Promise.reject(new TypeError('lost'))),
    'POST pmz/file/upload': recordRequest('upload', { url: ADDRESS }),
    'POST pmz/pmzVideoCategory/selectList': () => [{ id: 5, cid: 0, nickname: '亲子游戏', header: '' }],
    'POST pmz/pmzVideo/save': recordRequest('video', { id: 51 }),

    'POST vqapp/member/searchServerinfo': () => ({ weixinYinCang: 0 }),
    'POST pmz/pmzGiftOrder/saveDistributor': recordRequest('coins', { id: 61 }),
    'POST pmz/pmzUserOrder/gotoAppPay': recordRequest('wechat', {
      appId: 'a',
      partnerId: 'b',
      prepayId: 'wx61',
      timeStamp: 1,
    }),
    'GET /phone/pay': ({ order }) => Response.json({ subject: String(order), cents: 1000 }),
    'POST /phone/pay'() {
      // The charge is noted before the response is chosen. While offline, the money is thus taken
      // although the app sees a failure, and only the DELETE handler can tell later that it was
      // paid.
      isCharged = true
      return isOffline ? new Response('', { status: 502 }) : Response.json({})
    },
    'DELETE /phone/pay': () => (isOffline ? new Response('', { status: 502 }) : Response.json({ paid: isCharged })),
    'POST pmz/pmzUserOrder/pay': (payment) =>
      isDown ? new Response('', { status: 502 }) : recordRequest('paid')(payment),

    'POST pmz/pmzUserOrder/getUserInfo': () => ({ pmzVideoGiftEarnings: 60 }),
    'GET pmz/bank/getAll': () => [{ id: 91, bankName: '工商银行', bankCard: '6222021234567890123', isDefault: 1 }],
    'POST pmz/pmzBuyerWithdrawal/selectList': () => [
      { id: 73, state: 0, withdrawalMoney: 5, bankCard: '6222', applyTime: '2026-05-06 08:00:00' },
    ],
    'GET pmz/app/getSelect': ({ dictName }) =>
      dictName === 'interest'
        ? [{ dictId: 1, dictName: '绘本' }]
        : ['true', '', '', '10', '50'].map((dictDescribe, dictId) => ({ dictId, dictDescribe })),
    'POST pmz/pmzBuyerWithdrawal/save'(form) {
      // The two refusals differ in form: a wrong password comes with HTTP status 500, while a
      // balance that is too low comes as a code in an ordinary answer. The app has to recognize
      // both.
      if (form.payPassword !== password) return Response.json({ code: 500, msg: '提现密码错误' }, { status: 500 })
      if (form.withdrawalMoney === '40') return { code: '91003', msg: '余额不足' }
      // An amount of 12 is accepted without an id, and other amounts return 71. This covers
      // backends that give the app nothing to pay out automatically.
      return recordRequest('withdrawal', form.withdrawalMoney === '12' ? null : { withdrawalId: 71 })(form)
    },
    'POST pmz/pmzBuyerWithdrawal/autoHandle': recordRequest('payout'),

    'POST pmz/pmzAdvertisingCategory/selectList': () => [{ id: 4, name: '玩具绘本' }],
    'POST pmz/pmzAdvertiserEnter/selectList': () => [company],
    'POST pmz/pmzAdvertiserEnter/update': recordRequest('application'),
    'POST pmz/pmzAdvertiserEnter/is/dongjie': () => 0,
    'POST pmz/pmzAdvertisingPublishCategory/selectList': () => [{ name: '7天', type: 3, price: 79 }],
    'POST pmz/pmzAdvertisingPublish/save': recordRequest('ad', { id: 81 }),
    'POST pmz/pmzUserOrder/balancePay': recordRequest('wallet', { code: '200', msg: '' }),
    'POST pmz/pmzAdvertisingPublish/update': recordRequest('link', { id: 81, status: 0, videoId: 51 }),
    'POST pmz/pmzAdvertisingPublish/putawayAndDelete': recordRequest('display'),
    'POST pmz/pmzAdvertisingPublish/selectById': () => ({
      videoAddress: ADDRESS,
      videoName: '周末试读',
      status: 0,
      site: '全国',
    }),
  },
})

async function enterPassword() {
  // The last digit submits, as the keypad needs no confirmation.
  for (const digit of '012345') await tap(digit)
  await flush(1000)
}

test('a video is uploaded once with its policy, and its URL is sent to the backend', async () => {
  await openApp('/pages-pmz/tabbar/videoYl', { as: 1, at, query: { video: FILM, shuiyin: FILM } })
  stubSavedVideo(FILM)
  await tap('允许')
  await tap('发布类型')
  await tap('亲子游戏')
  await tap('确定')
  await tap('发 布')
  expect(screenText()).toContain('视频上传失败，请重试')
  // The storage handler rejects every upload after recording it, so this attempt has to succeed
  // without ever getting a response to one.
  await tap('发 布')
  // The key is generated for each upload and can only be checked by its pattern, while the other
  // fields come from the policy.
  const { key, ...form } = sent.storage
  expect(form).toMatchObject({ policy: 'p', OSSAccessKeyId: 'a', success_action_status: '200', signature: 's' })
  // The directory of the policy is followed by 14 digits, at least one more word character and the
  // extension.
  expect(key).toMatch(/^pmz\/\d{14}\w+\.mp4$/)
  const videoAddress = `${STORAGE}/${key}`
  // The cover is the address of the video itself with a snapshot query, so no separate image is
  // uploaded.
  const image = `${videoAddress}?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast`
  expect(sent.video).toMatchObject({
    videoAddress,
    image,
    userId: '14',
    userName: '小雨',
    cid: ['5'],
    videoState: '公开',
  })
  expect(currentPage().route).toBe('/pages-pmz/tabbar/user/index')
})

test('coins are paid by WeChat, and the backend is told as soon as possible', async () => {
  await openApp('/pages-pmz/aboutPerson/giftpay', { as: 1, query: { goldAmount: '100', price: '10' } })
  await tap('微信')
  await tap('确认支付')
  expect(screenText()).toContain('wx61')
  await tap('确认支付')
  // The payment went through, but the backend answers the report with status 502 and records
  // nothing. The app has to remember the payment.
  expect(sent.paid).toBeUndefined()
  isDown = false
  // Opening another page with the backend available again is enough to send the pending report.
  await openApp('/pages-pmz/billinquiry/qianbao', { as: 1, query: { type: '3' } })
  expect(sent.coins).toEqual({ userId: '14', userName: '小雨', price: '10', status: 1, renqizhi: null, earnings: null })
  const payment = { money: '10', orderId: '61', type: 17, coinNum: '100', paymentMode: 1 }
  // The report repeats the data of the payment request unchanged. The order id is the 61 that
  // saving the coin order returned, sent as a string.
  expect([sent.wechat, sent.paid]).toEqual([payment, payment])
})

test('a payment with a lost response is reported before the user buys it again, a failed one never', async () => {
  const payCoins = async () => {
    await openApp('/pages-pmz/aboutPerson/giftpay', { as: 1, at, query: { goldAmount: '200', price: '20' } })
    await tap('微信')
    await tap('确认支付')
  }
  const openWallet = async () => {
    await openApp('/pages-pmz/billinquiry/qianbao', { query: { type: '3' } })
    await flush(500)
  }
  ;[isDown, isCharged] = [false, false]
  // The report of the previous test would otherwise still be here, and the check for a missing one
  // would fail.
  delete sent.paid
  await payCoins()
  await tap('模拟支付失败')
  expect(screenText()).toContain('支付失败')
  // The backend could take a report now, so its absence shows that the failed payment wasn't
  // remembered as paid.
  await openWallet()
  expect(sent.paid).toBeUndefined()

  await payCoins()
  // The confirmation charges the money and answers with status 502. Asking for the result fails in
  // the same way, so the app can say neither that the payment succeeded nor that it failed.
  isOffline = true
  await tap('确认支付')
  expect(screenText()).toContain('暂时无法确认支付结果')
  isOffline = false
  // With the service reachable again, the app learns that the money was taken and reports the
  // order without another purchase.
  await openWallet()
  expect(sent.paid).toEqual({ money: '20', orderId: '61', type: 17, coinNum: '200', paymentMode: 1 })
})

test('earnings are withdrawn to Alipay unless the backend refuses, automatically if possible', async () => {
  await openApp('/pages-pmz/aboutPerson/withdrawalBalance', { as: 1, query: { withdrawalindex: '0' } })
  await type('请输入金额', '20.5')
  await tap('立即提现')
  await enterPassword()
  expect(screenText()).toContain('提现密码错误')
  // From here on the stub accepts the digits that `enterPassword` taps. The attempt above was
  // refused.
  password = '012345'
  await type('请输入金额', '40')
  await tap('立即提现')
  await enterPassword()
  expect(screenText()).toContain('余额不足')
  expect(screenText()).not.toContain('申请成功')
  await type('请输入金额', '20.5')
  await tap('立即提现')
  await enterPassword()
  expect(sent.withdrawal).toEqual({ earningsType: 1, withdrawalMoney: '20.5', withdrawType: 2, payPassword: password })
  // The payout uses the id from the answer to the withdrawal, converted from a number to a string.
  expect(sent.payout).toEqual({ withdrawalId: '71' })

  await openApp('/pages-pmz/aboutPerson/withdrawalBalance', { as: 1, query: { withdrawalindex: '0' } })
  await type('请输入金额', '12')
  await tap('立即提现')
  await enterPassword()
  // The answer to this amount has no id to pay out automatically, yet the application still counts
  // as successful.
  expect(screenText()).toContain('申请成功')

  const query = { barndwithrod: 0, withdrawalBalance: 60 }
  await openApp('/pages-pmz/otherPage/userModule/withdraw', { as: 1, query })
  // The amount must follow a character other than a plus, because a withdrawal isn't income. A
  // text with only +5.00 wouldn't match.
  expect(screenText()).toMatch(/[^+]5\.00/)
  await type('请输入金额', '30')
  await tap('立即提现')
  await enterPassword()
  // This page pays to the bank card, so it sends the card's fields and type 3, where the page
  // above sent type 2 without them.
  expect(sent.withdrawal).toEqual({
    bankName: '工商银行',
    bankCard: '6222021234567890123',
    earningsType: 1,
    withdrawalMoney: '30',
    withdrawType: 3,
    payPassword: password,
  })
})

test('a company applies again, is approved, pays for an ad and shows it', async () => {
  // With this type the film goes through the backend's own upload path, which is why `sent.upload`
  // is checked below.
  storage = 'HUAWEI'
  await openApp('/pages-pmz/user/advertiserfranchise', { as: 1 })
  expect(screenText()).toContain('照片模糊')
  await tap('重新申请')
  // The remark explains the refusal and isn't part of a new application, so it is left out of the
  // expected data.
  const { remark: _, ...companyFields } = company
  expect(sent.application).toEqual({ ...companyFields, id: '31', advType: '4', userId: '14', auditType: 0 })

  // Approves the company in the stub, so the page for ads finds it when it opens.
  company.auditType = 1
  await openApp('/pages-pmz/tabbar/videoY2', { as: 1, query: { video: FILM, shuiyin: FILM } })
  stubSavedVideo(FILM)
  await type('添加作品描述....', '周末试读')
  await tap('广告分类')
  await tap('确定')
  await tap('绘本')
  await tap('发 布')
  await tap('立即支付')
  await enterPassword()
  // The price and the type come from the chosen period, the interest from its list, and the region
  // from the company. No video is named yet, since the ad is saved and paid first.
  expect(sent.ad).toEqual({
    area: company.area,
    site: company.site,
    periodOfStart: '2000-01-01 00:00:00',
    payType: 0,
    advEnterId: '31',
    price: '79',
    type: 3,
    userId: '14',
    videoName: '周末试读',
    hobby: '绘本',
    advType: '4',
  })
  // The order id is the 81 that saving the ad returned.
  expect(sent.wallet).toEqual({ money: '79', orderId: '81', type: 7, paymentMode: 3, payPassword: password })
  expect(sent.upload).toMatchObject({ user: 'video' })
  // The address is the one that the upload returned. The query for the cover differs from the one
  // used with the other storage type.
  const film = { videoAddress: ADDRESS, image: `${ADDRESS}?vframe/jpeg/offset/1`, isAdv: 1, videoTitle: '周末试读' }
  expect(sent.video).toMatchObject(film)
  // The saved video is first linked to the ad by the ids 51 and 81. The display request then
  // carries the status and ids of the link's answer, with the ids as strings.
  expect([sent.link, sent.display]).toEqual([
    { videoId: '51', id: '81' },
    { id: '81', status: 0, videoId: '51' },
  ])

  await openApp('/pages-pmz/tabbar/videoY2', { as: 1, query: { videoadverid: '81' } })
  expect(screenText()).toMatch(/周末试读.*全国.*下架/s)
})
