/*
 * Runs registration, payment, the identity check and empty lists against a small stubbed backend.
 * Its handlers keep their state in the variables below, so one request changes what later ones
 * return, and the tests can compare what was sent. The state belongs to the module and isn't reset
 * between tests. The app has to be opened with `at` to reach these handlers.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, navigateTo } from '@/platform/navigation'
import { back, flush, openApp, screenText, tap, type, valueOf } from '../../test/app'
import { answerUpload } from '../../test/files'
import { stubBackend } from '../../test/stub-backend'

const PHONE = '13912345678'
/** Simulated data with numeric ids and amounts, and no message after a success. */
const accounts: object[] = []
/**
 * Empty until an identity check is sent, which sets status 0. Paying sets status 1, and a test
 * sets 2 by hand.
 */
const proof: { status?: number; name?: string; idCard?: string } = {}
/**
 * Gets one picture URL for each time the form is sent, so its length also counts the submissions.
 */
const cards: string[] = []
let money = 0
const orders: object[] = []
/**
 * Collects the `ricType` of every list request, which lets a test prove that a certain list was
 * not requested.
 */
const relayed: number[] = []

/**
 * A handler returns plain data, or a whole `Response` where it needs its own code or message, as
 * for a refused login.
 */
const at = stubBackend({
  paths: {
    'POST vj/smsSend': () => null,
    'POST vj/registerEnter/add': ({ param }) => void accounts.push(param),
    'POST vj/login': ({ username, type, codepass }) =>
      type === 'mima' || (accounts.length && codepass === '1234')
        ? Response.json({
            code: '200',
            data: 'token',
            map: { vqappUserId: 11, frsUserId: null, user: { id: 10, username, phone: username } },
          })
        : Response.json({ code: '500', message: '验证码错误' }),
    'GET vj/userInfo': () => ({ id: 10, username: PHONE }),

    'POST vj/ric/list': ({ ricType }) => {
      relayed.push(ricType)
      // Type 9 is refused with an error code and other types get an empty list, so the pages meet
      // both forms of "nothing there".
      return ricType === 9 ? Response.json({ code: 500, message: '暂无数据' }) : []
    },
    'GET vj/myMoney': () => ({ vqapp: { 1: money } }),
    'POST vqapp/member/searchServerinfo': () => ({ weixinYinCang: 0 }),
    'POST vqapp/member/zhiFuOrder': (order) => {
      // The conversion matters if the amount arrives as text: 0 + "30.5" would give "030.5"
      // instead of 30.5.
      money += Number(order.money)
      return 'order'
    },

    'POST vj/getRenzhengByPhone': () =>
      proof.name ? proof : Response.json({ code: 500, message: '暂无认证信息', data: null }),
    'POST vj/orcCard': () => ({ name: '许一诺', idCard: '320508199001011232' }),
    'POST vj/renzheng': ({ name, card, positiveIdentity }) => {
      cards.push(positiveIdentity)
      Object.assign(proof, { name, idCard: card, status: 0 })
      return { id: 9, money: 19.9, yuanjia: 39.9 }
    },
    'POST vj/enterorder/createOrder': (order) => {
      orders.push(order)
      return 'fee-1'
    },
    'POST vj/enterorder/payEnterOrder': (order) => {
      // Goes into the same list as the created order, so the test can check that payment follows
      // creation.
      orders.push(order)
      proof.status = 1
      return { payinfo: 'order' }
    },
  },
})

test('a user registers, logs in with an SMS code, and sees the balance', async () => {
  await openApp('/pages/login/login', { at })
  await tap('去注册')
  await type('请输入您的手机号', PHONE)
  await tap('获取验证码')
  expect(screenText()).not.toContain('发送失败')
  await type('验证码', '1234')
  await tap('注册')
  await flush(1500)
  // Compares the whole request: without a password or a referral, those fields are sent as empty
  // texts.
  expect(accounts).toEqual([{ username: PHONE, password: '', referralId: '', codepass: '1234', confirmPassword: '' }])
  expect(currentPage().route).toBe('/pages/login/login')

  // The login page has taken over the number from the registration.
  expect(valueOf('手机号')).toBe(PHONE)
  await type('验证码', '1234')
  await tap('我已阅读并同意')
  await tap('登录')
  await flush(2000)
  expect(currentPage().route).toBe('/pages/tabbar/home')

  await navigateTo('/pages/user/money')
  await flush(400)
  // The backend sends the number 0 here, which has to appear as an amount with two decimals.
  expect(screenText()).toContain('¥0.00')
  await navigateTo('/pages-vq/user/chongzhi')
  await flush(400)
  await type('请输入金额', '30.5')
  await tap('立即支付')
  await tap('确认支付')
  await flush(2000)
  expect(currentPage().route).toBe('/pages/user/money')
  expect(screenText()).toContain('¥30.5')
})

test('an identity check is sent with pictures, paid, and not requested again', async () => {
  // Stands in for the browser's file picker: the click gives the input a file and reports a
  // change. A property defined this way can't be redefined with another file, so it works once for
  // each input element.
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['card'], 'card.jpg')] })
    this.dispatchEvent(new Event('change'))
  })
  // Pictures are sent through XMLHttpRequest, which the stubbed backend's handlers don't answer,
  // so the upload gets its response here.
  vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (this: XMLHttpRequest) {
    answerUpload(this, '{"code":200,"map":{"url":"http://localhost/card.jpg"}}')
  })
  Object.assign(URL, { createObjectURL: () => 'blob:card', revokeObjectURL() {} })

  await openApp('/pages/user/renzheng', { as: 1, at })
  for (const side of [0, 1]) {
    document.querySelectorAll<HTMLElement>('.side')[side].querySelector<HTMLElement>('[aria-label^="添加"]')!.click()
    await flush(500)
    await tap('从相册中选择')
    // The permission is only requested for the first picture.
    if (!side) await tap('允许')
  }
  // The user returns from the payment page and sends the unchanged form again.
  for (const goBack of [back, flush]) {
    // The first round returns from the payment page with `back`. The second only lets time pass
    // with `flush`, so the payment page stays open for the steps below.
    await tap('付费认证')
    await flush(600)
    expect(screenText()).toMatch(/￥19\.9.*￥39\.9/s)
    await goBack()
  }
  // Both submissions contain the URL from the upload's response, so returning to the form hasn't
  // lost the pictures.
  expect(cards).toEqual(Array(2).fill('http://localhost/card.jpg'))
  await tap('立即支付')
  await tap('确认支付')
  await flush(2500)
  // Although the form was sent twice, one order is created and paid. The numbers 19.9 and 9 are
  // sent as text, and "fee-1" from the first call identifies the order in the second.
  expect(orders).toEqual([
    { money: '19.9', role: '12', type: '12', params: { payMethod: '3', id: '9' } },
    { payType: '3', orderNumber: 'fee-1' },
  ])

  // Opens the app again, so the result has to come from the backend, where the payment has set
  // status 1.
  await openApp('/pages/user/renzheng', { as: 1, at })
  expect(screenText()).toContain('您已通过实名认证')
  expect(screenText()).not.toContain('付费认证')

  // If the status of the identity check is unknown, the user can send the form again.
  proof.status = 2
  await flush(500)
  await openApp('/pages/user/renzheng', { as: 1, at })
  expect(screenText()).toContain('付费认证')
})

test('without topics, the parenting tab says so and requests nothing more', async () => {
  await openApp('/pages/tabbar/guide', { as: 1, at })
  await tap('亲子教育')
  await flush(600)
  expect(screenText()).toContain('暂无内容')
  // The empty answer to type 4 has to end the loading, without a request for type 5.
  expect(relayed).toContain(4)
  expect(relayed).not.toContain(5)
})

test('favourites are empty if the backend refuses them with “暂无数据”', async () => {
  await openApp('/pages/home/shoucang', { as: 1, at })
  expect(screenText()).toContain('暂无收藏内容')
})
