/*
 * Operates the withdrawal form, the monthly bills and the payment panel through the screen, as a
 * user would. Accounts, permissions, uploads and the password sheet are mocked, so each test
 * decides what they return. `prices`, `pay` and `chosen` are shared by the tests: calls are
 * cleared before each one, but changed values and mocked results remain.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { openComponent } from '../../../test/component'
import { flush, screenText, tap, type } from '../../../test/app'
import { leavePage } from '../form/leave'
import { uploadWithId } from '@/common/upload'
import type { PaymentResult } from '@/utils/purchases'
import { askPayPassword } from './askPayPassword'
import { alipay, wechatPay } from './methods'
import monthBills from './month-bills.vue'
import payPanel from './pay-panel.vue'
import termChoice, { type Term } from './term-choice.vue'
import transferProof from './transfer-proof.vue'
import withdrawForm from './withdraw-form.vue'

vi.mock('../form/leave')
vi.mock('./askPayPassword')
vi.mock('@/common/upload')
// An empty password means that none is set, hence `isSet: false` below.
vi.mock('@/common/accounts', () => ({ readAccount: async () => ({ zhifupassword: '' }) }))
vi.mock('@/store/switches', () => ({ flag: () => ({ on: false }) }))
vi.mock('@/platform/permissions', () => ({ askPermission: async () => true }))
/**
 * Mock factories run before the other code of the module, so the object they use must be hoisted
 * too.
 */
const chosen = vi.hoisted(() => ({ files: [] as File[] }))
vi.mock('@/platform/media', () => ({ chooseImages: async () => chosen.files }))
// Keeps the real dialogs except for the action sheet, which answers with index 1 at once.
vi.mock('@/platform/dialogs', async (real) => ({ ...(await real<object>()), actionSheet: async () => 1 }))

const button = (text: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('button')].find(({ textContent }) => textContent?.trim() === text)!
beforeEach(() => void vi.clearAllMocks())

test("an amount that can't be withdrawn asks for no password, and stays after a refusal", async () => {
  // The refusal arrives as a normal response with another code, not as a rejection.
  const submit = vi.fn().mockResolvedValueOnce({ code: 500, msg: '支付密码错误' }).mockResolvedValueOnce({ code: 0 })
  const channels = [
    { ...alipay, code: 2 },
    { ...wechatPay, code: 1 },
  ]
  await openComponent(withdrawForm, { balance: 20, min: 0.2, channels, submit })
  await tap('立即提现')
  expect(screenText()).toContain('请输入正确的提现金额')
  for (const [money, note] of [
    ['0.19', '最低提现金额 0.2 元'],
    ['20.01', '输入金额超过可用余额'],
    ['-20.01', '输入金额超过可用余额'],
  ]) {
    await type('请输入金额', money)
    expect(screenText()).toContain(note)
    expect(button('立即提现').disabled).toBe(true)
  }
  // Exactly the balance is still allowed. The mocked password prompt returns nothing yet, so
  // nothing may be submitted.
  await type('请输入金额', '20')
  await tap('立即提现')
  expect(askPayPassword).toHaveBeenCalledExactlyOnceWith({ isSet: false, amount: '20' })
  expect(submit).not.toHaveBeenCalled()

  vi.mocked(askPayPassword).mockResolvedValue('202612')
  await tap('微信支付')
  await tap('立即提现')
  // The 1 is the code given to this channel above, which shows that the form sends the code of the
  // chosen channel.
  expect(submit).toHaveBeenCalledExactlyOnceWith('20', 1, '202612')
  expect(screenText()).toContain('支付密码错误')
  expect(leavePage).not.toHaveBeenCalled()
  // Nothing is typed again: the amount has survived the refusal, and the second answer closes the
  // page.
  await tap('立即提现')
  expect(leavePage).toHaveBeenCalledOnce()
})

test("entries are listed by month and kind, and an error doesn't look like an empty list", async () => {
  vi.setSystemTime(new Date(2026, 2, 31))
  const load = vi.fn(async (_month: string, _page: number, tab: number) => {
    // Only the first tab has entries. The other one fails, to tell an error from an empty list.
    if (tab) throw new Error()
    return {
      rows: [
        { title: '收入', time: '', amount: 5 },
        { title: '提现', time: '', amount: -20 },
      ],
      total: 2,
    }
  })
  await openComponent(monthBills, { load, tabs: ['全部', '积分'] })
  expect(load).toHaveBeenLastCalledWith('2026-03', 1, 0)
  // Amounts get a sign and two decimals, so 5 becomes "+5.00". The `s` flag lets the pattern span
  // line breaks.
  expect(screenText()).toMatch(/\+5\.00.*-20\.00/s)
  await tap('积分')
  expect(load).toHaveBeenLastCalledWith('2026-03', 1, 1)
  expect(screenText()).toContain('加载失败')
  expect(screenText()).not.toContain('暂无明细数据')
})

const prices = { 30: 199, 90: 499 }
const pay = vi.fn<(payType: number, price: string, ...said: unknown[]) => Promise<PaymentResult | void>>()
const DaysPage = defineComponent({
  components: { payPanel, termChoice, transferProof },
  data: () => ({
    term: undefined as Term | undefined,
    start: 'now',
    proofs: '',
    methods: [alipay, { ...alipay, code: 4, text: '转账' }],
  }),
  methods: {
    // Reads `prices` on each call, so a reload shows a price that a test has changed.
    load: async () => [
      { id: 30, text: '一个月', price: prices[30] },
      { id: 90, text: '三个月', price: prices[90] },
    ],
    isPaid: async () => false,
    payees: async () => ({ accounts: [{ 账户号码: '6222' }] }),
    // Adds the page's own choices to what the panel passes, so the mock receives method, price,
    // term id, start and pictures in this order.
    pay(payType: number, price: string) {
      return pay(payType, price, this.term?.id, this.start, this.proofs)
    },
  },
  template: `<pay-panel :amount="term?.price ?? ''" :pay="pay" :methods="methods">
    <term-choice v-model="term" v-model:start="start" title="期限" :load="load" />
    <template #below="{ payType }"><transfer-proof v-if="payType === 4" v-model="proofs" :is-paid="isPaid" :load="payees" /></template>
  </pay-panel>`,
})

test('a changed price is shown before it is charged, and the choice stays', async () => {
  await openComponent(DaysPage)
  await tap('三个月￥499')
  prices[90] = 599
  // Instead of paying, the first attempt returns the new price. The panel must show 599 and wait
  // for another tap.
  pay.mockResolvedValueOnce({ newPrice: '599' })
  await tap('立即支付')
  expect(screenText()).toMatch(/三个月\s*￥\s*599.*订单金额:\s*￥599/s)
  await tap('立即支付')
  // Leaves out the method and compares price and term: 90 days stay chosen while the price rises
  // from 499 to 599.
  expect(pay.mock.calls.map(([, ...said]) => said.slice(0, 2))).toEqual([
    ['499', 90],
    ['599', 90],
  ])
  // The next test shares this object and expects 499 again.
  prices[90] = 499
})

test('a transfer is sent with its pictures, also if they are still being uploaded', async () => {
  await openComponent(DaysPage)
  await tap('预约日期')
  await tap('三个月￥499')
  await tap('转账')
  expect(screenText()).toContain('6222')
  chosen.files = [new File(['x'], 'a.png', { type: 'image/png' })]
  let arrive = (_file: { url: string }) => {}
  // Keeps the upload open until the test calls `arrive`.
  vi.mocked(uploadWithId).mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)))
  await tap('添加')
  await tap('立即支付')
  // The tap came before the picture had an address, so the payment has to wait for it.
  expect(pay).not.toHaveBeenCalled()
  arrive({ url: 'https://files.test/a.png' })
  await flush()
  // Paid without a second tap. The empty start comes from choosing a date but not entering one.
  expect(pay).toHaveBeenCalledExactlyOnceWith(4, '499', 90, '', 'https://files.test/a.png')
})
