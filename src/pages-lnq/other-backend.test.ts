/*
 * Tests pages for memberships, payments, roles and profiles against a stubbed backend that answers
 * with sparse data or refusals. The handlers read the variables below when a request comes in, so
 * a test changes the backend's behaviour by assigning to them, even while a page is open. The
 * values outlive a test, which is why several tests begin by setting them. Orders and payments are
 * recorded in bought, and friend requests in befriended.
 */
import { expect, test } from 'vitest'
import { openWorkspace } from '@/common/roles'
import { currentPage, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { flush, openApp, screenText, tap, withoutNetwork } from '../../test/app'
import { withPicture } from '../../test/pictures'
import { stubBackend } from '../../test/stub-backend'

const [ME, PEER] = [13, 21]
/**
 * Refusals arrive as a normal HTTP response; the code in the body marks them as failures.
 */
const refuse = (code: number, message: string) => () => Response.json({ code, message })
const bought: unknown[] = []
const befriended: unknown[] = []
let price = 399
let isMember = false
/**
 * Payment state according to the backend: 1 is unpaid and 2 is paid.
 */
let status = 1
/**
 * Payment state according to the phone, which can be ahead of the backend's status.
 */
let isCharged = false
/** Whether the backend learns about payments only after a delay. */
let isLate = false
let roleRefusal = '暂无角色'
/** If it is set, the backend refuses to return what doesn't exist, with this message. */
let emptyRefusal = ''
/**
 * The choice is made for each request, so setting emptyRefusal also affects pages that are already
 * open.
 */
const orRefusal = (data: () => unknown) => () => (emptyRefusal ? refuse(9999, emptyRefusal)() : data())

const at = stubBackend({
  paths: {
    'GET lnqapi/user/getMyInfo': () => ({ id: ME, lnqPoic: 80, authStatus: '1', lnqCoin: { balance: 20 } }),

    'POST lnqapi/user/getUserAllRole': () => refuse(500, roleRefusal)(),
    'GET lnqapi/grade/list': () => [
      { id: 7, gradeId: '1', gradeName: '黄金会员', gradeInfo: '优先推荐||', price: 199 },
      { id: 8, gradeId: '2', gradeName: '铂金会员', gradeInfo: null, price },
    ],
    'GET lnqapi/vip/vipPrice': () => null,
    'GET lnqapi/vip/myVipInfo': orRefusal(() => (isMember ? { gradeId: 2 } : null)),
    'POST lnqapi/vip/buyVip': (order) => {
      // An order with an outdated price is refused before it gets into bought. The price comes as
      // a string, hence the conversion.
      if (Number(order.price) !== price) return refuse(500, `价格已变为${price}元`)()
      bought.push(order)
      return { order: { orderId: 5 } }
    },
    'GET lnqapi/order/getById/5': () => ({ total: '399', title: '铂金会员', status }),
    'GET lnqapi/order/getById/6': () => ({ total: '399', title: '月老入驻', status }),
    'GET lnqapi/order/getById/7': () => ({ total: '399', title: '月老入驻', status: 1 }),
    'GET lnqapi/param/paywayList': () => [{ paySwitch: 1 }],
    'GET lnqapi/match/myApply': () => ({ reviewStatus: null, order: { orderId: 6 } }),
    'GET lnqapi/user/coinCount': refuse(5000, '金币不足'),
    'POST lnqapi/order/pay': (payment) => {
      bought.push(payment)
      return { payType: '6', prepayId: 'wx1', packageValue: 'prepay_id=wx1', sign: 'signed' }
    },
    'POST lnqapi/order/query': () => ({ status }),
    'GET /phone/pay': () => Response.json({ subject: '铂金会员', cents: 39700, paid: isCharged }),
    'POST /phone/pay': () => {
      isCharged = true
      // With isLate the phone has charged the money while status stays 1, which is the unconfirmed
      // state.
      if (!isLate) status = 2
      return Response.json({})
    },
    'DELETE /phone/pay': () => Response.json({ paid: isCharged }),

    'GET lnqapi/user/baseInfo': () => ({ nickName: '阿敏', gender: '2', height: '165', marriage: '1' }),
    'GET lnqapi/user/queryMyPhotos': () => [],
    'POST file/lnqImageUpload': () => ({ url: '/uploads/photo.jpg' }),
    'GET lnqapi/user/previewPhoto': refuse(9999, '请先交换照片'),
    'GET lnqapi/user/userInfo': refuse(9999, '系统繁忙'),
    'GET lnqapi/message/private/history': orRefusal(() => null),
    'GET lnqapi/collect/myCollect': orRefusal(() => [{ id: PEER, name: '阿敏' }]),
    'GET lnqapi/collect/collectedTeacher': () => (emptyRefusal ? [] : [{ id: PEER, name: '沈老师' }]),
    'GET lnqapi/user/matchUserPageQuery': orRefusal(() => null),
    'POST lnqapi/friend/add': (friend) => void befriended.push(friend),
  },
})

test('a membership is bought with coins and money at a backend that returns less data', async () => {
  await openApp('/pages-lnq/mine/member/member', { as: 1, at })
  await tap('充值即表示阅读并同意')
  await tap('去支付')
  expect(screenText()).toContain('¥399.00')
  await tap('金币支付')
  await tap('金币+微信组合支付')
  await tap('确认支付')
  await tap('确认支付')
  await flush(3000)
  expect(screenText()).toContain('您已完成支付')
  // costId is the id 8 of the grade and not its gradeId 2, and orderId is the 5 that buyVip
  // returned.
  expect(bought).toEqual([
    { costId: '8', agree: 'true', price: '399' },
    { orderId: '5', payType: '6' },
  ])
})

// Both pages start at 399 and unpaid, since the test before leaves status at 2; the renewal also
// needs a membership.
test.each(['member', 'renew/renew'])('%s: a changed price is shown, and the membership can be bought', async (page) => {
  ;[status, price, isMember] = [1, 399, page !== 'member']
  await openApp(`/pages-lnq/mine/member/${page}`, { as: 1, at })
  await tap('充值即表示阅读并同意')
  // The page still offers 399, so its first order is refused and makes it show 429. The second
  // order then matches.
  price = 429
  await tap('去支付')
  expect(screenText()).toContain('合计 ¥ 429')
  await tap('去支付')
  expect(currentPage().route).toContain('payment')
})

test('an unconfirmed payment is no success yet, and is charged only once', async () => {
  ;[status, isCharged, isLate] = [1, false, true]
  await openApp('/pages-lnq/mine/member/payment/payment?orderId=5', { as: 1, at })
  await tap('确认支付')
  await tap('确认支付')
  await flush(25_000)
  expect(screenText()).toContain('支付结果确认中')
  expect(screenText()).not.toContain('支付成功')

  // Opening the page again must not lose the earlier attempt, although the backend still calls the
  // order unpaid.
  await reLaunch('/pages-lnq/mine/member/payment/payment?orderId=5')
  await flush()
  bought.length = 0
  await tap('确认支付')
  expect(screenText()).toContain('上次已支付成功')
  await tap('知道了')
  await flush(25_000)
  expect(screenText()).toContain('支付结果确认中')
  expect(bought).toEqual([])
  status = 2
  await flush(5000)
  expect(screenText()).toContain('您已完成支付')
  // Once the backend confirms the payment, no attempt is left to remember.
  expect(storage.get('paymentAttempts')).toEqual([])
})

test('users without a role can apply as a matchmaker, but not during an outage', async () => {
  const open = {
    '/pages-lnq/mine/mine': () => tap('月老'),
    '/pages/tabbar/my': () => openWorkspace('yuelao').then(() => flush(500)),
  }
  for (const [page, apply] of Object.entries(open)) {
    await openApp(page, { as: 1, at })
    // Both refusals have code 500, so the message alone tells a missing role from an outage.
    roleRefusal = '系统繁忙'
    await apply()
    expect(currentPage().route).toBe(page)
    roleRefusal = '暂无角色'
    await apply()
    expect(currentPage().route).toBe('/pages-lnq/mine/yuelaoApply/index')
  }
})

test("a matchmaker's unconfirmed fee is charged only once, and doesn't count for the next application", async () => {
  // Neither a user nor a stub is passed here, because those of the first openApp have to stay in
  // use.
  const payFee = async (orderId: number, method: string) => {
    await openApp('/pages-lnq/mine/yuelaoApply/scanPayment', { query: { orderId } })
    await tap(method)
    await tap('确认支付')
  }
  ;[status, isCharged, isLate] = [1, false, true]
  await openApp('/pages/login/login', { as: 1, at })
  await payFee(6, '微信支付')
  await tap('确认支付')
  await flush(20_000)
  expect(screenText()).toContain('支付结果确认中')

  bought.length = 0
  // Changing the payment method must not hide that order 6 has been charged.
  for (const method of ['扫码支付', '微信支付']) {
    await payFee(6, method)
    expect(screenText()).toContain('上次已支付成功')
    await tap('知道了')
    await flush(20_000)
  }
  expect(bought).toEqual([])

  // Order 6 is now paid, while order 7 has a fixed status of 1 and still needs a payment.
  status = 2
  await openApp('/pages-lnq/mine/yuelaoApply/index')
  await payFee(7, '微信支付')
  expect(bought).toEqual([{ orderId: '7', payType: '2' }])
})

test("a user is shown and can be greeted although album and criteria can't be loaded", async () => {
  await openApp(`/pages-lnq/index/userDetail?id=${PEER}`, { as: 1, at })
  // Height and marriage come as the strings 165 and 1, and criteria that can't be loaded are shown
  // as none.
  expect(screenText()).toMatch(/阿敏[^]*165cm[^]*未婚[^]*暂无要求/)
  await tap('打招呼')
  expect(befriended).toEqual([{ friendId: String(PEER) }])
  expect(screenText()).toMatch(/阿敏[^]*打个招呼，开始沟通吧/)
})

test('the page of a birth chart explains that the membership includes no teacher', async () => {
  await openApp('/pages-lnq/index/userDetail/fortuneTelling/fortuneTelling?birthday=1996-04-05', { as: 1, at })
  // A lost connection says nothing about the membership, so it must not lead to the advice to
  // upgrade.
  await withoutNetwork(() => tap('立即查看 >'))
  expect(screenText()).not.toContain('请升级会员')
  await tap('立即查看 >')
  expect(screenText()).toContain('请升级会员')
})

test('favourites can contain a person and a teacher with the same id', async () => {
  await openApp('/pages-lnq/news/favorite/favorite', { as: 1, at })
  await tap('我的收藏')
  // Both entries have id 21, so the id alone can't identify a favourite.
  expect(screenText()).toMatch(/阿敏.*沈老师/s)
})

test('the album reports a photo for which the file server returns no id', async () => {
  await openApp('/pages-lnq/mine/editPersonalProfile/editPersonalProfile', { as: 1, at })
  await withPicture(async () => {
    await tap('添加照片')
    await tap('从相册中选择')
    if (screenText().includes('允许')) await tap('允许')
    await flush(500)
  })
  expect(screenText()).toContain('上传失败')
})

test('a refusal because there is nothing to return is no error, but an outage is', async () => {
  isMember = false
  // A membership remembered from the tests before could otherwise hide the offers expected below.
  storage.remove('isMember')
  const open = async (url: string, label?: string) => {
    await openApp(url, { as: 1, at })
    if (label) await tap(label)
    // The text is taken at once and again after three seconds, so messages that vanish and those
    // that come late are both caught.
    const text = screenText()
    await flush(3000)
    return text + screenText()
  }
  const chart = '/pages-lnq/index/userDetail/fortuneTelling/fortuneTelling?birthday=1996-04-05'
  const pages: [text: string, outage: string, url: string, label?: string][] = [
    ['打个招呼，开始沟通吧', '系统繁忙', `/pages-lnq/index/userDetail?id=${PEER}`, '打招呼'],
    ['还没有收藏过用户', '用户加载失败', '/pages-lnq/news/favorite/favorite', '我的收藏'],
    ['入会立享专属优待', '系统繁忙', '/pages-lnq/mine/member/member'],
    ['立即开通会员', '系统繁忙', '/pages-lnq/index/index', '情感导师'],
    ['主命格', '系统繁忙', chart, '八字解析'],
    ['社交地区', '系统繁忙', '/pages-lnq/event/exactMatch/exactMatch'],
  ]
  // Both refusals carry code 9999 and differ in their message. The outage comes first and must not
  // show the text for an empty result.
  for (const [text, outage, ...page] of pages) {
    emptyRefusal = '系统繁忙'
    const duringOutage = await open(...page)
    expect(duringOutage).toContain(outage)
    expect(duringOutage).not.toContain(text)
    emptyRefusal = '未查询到记录'
    expect(await open(...page)).toContain(text)
  }
})
