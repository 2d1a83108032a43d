/*
 * Makes random purchases while requests get lost, come late, or end the app or the login, and
 * checks that charges agree with what the user was told. Each case runs per seed: eight unreliable
 * purchases, then reliable ones until a success is shown and no charge is left unnoticed. `buy`
 * makes one attempt and `countNewCharges` compares the records with the last count. `unnoticed`
 * links them: it rises with a charge and returns to 0 once the screen tells of it.
 */
import { closeToast } from 'vant/es/toast'
import { afterEach, expect, test, vi } from 'vitest'
import { isGuest } from '@/common/session'
import { reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { back, flush, openApp, screenText, tap } from '../test/app'
import { seededRandom } from '../test/random'
import {
  openPayment,
  cases,
  completePayment,
  countPayments,
  deliver,
  onBadConnection,
  PAID_BEFORE,
  pay,
} from '../test/payments'
import { rows, table, type Row } from '../test/records'

/**
 * The names must be keys of `cases`. Reliable attempts use the last method of a list, so that one
 * has to work at the end of a run.
 */
const methodsByCase = {
  'Pimzel, coins from the wallet': ['钱包', '支付宝'],
  'Pimzel, the wallet': ['微信', '支付宝'],
  'Kelvaro, an offering': ['金币支付', '代金券支付', '支付宝支付'],
  'services, recruiting days': ['余额支付', '支付宝'],
  'services, a position on top': ['余额支付', '微信支付'],
  'business, a need': ['开心币支付', '支付宝'],
  'services, the balance': ['支付宝', '微信支付'],
  'Lunetta, a membership': ['支付宝支付'],
}
const UNCLEAR = '支付结果不明'
/**
 * The lookbehind leaves out "上次已支付成功", which tells of an earlier payment and not of this one.
 */
const SUCCESS = /(?<!上次已)支付成功|充值成功|购买成功|支付结果确认中/
const EXPIRED = '登录状态已失效'
const DAY = 24 * 3600_000
const { SEED = '1', ROUNDS = '2' } = process.env
/**
 * `SEED=7 ROUNDS=3` gives the seeds 7, 8 and 9, so a single failing seed can be repeated with
 * `ROUNDS=1`.
 */
const seeds = Array.from({ length: Number(ROUNDS) }, (_, index) => Number(SEED) + index)

// Closes dialogs that a failed test has left open.
afterEach(async () => {
  if (screenText().includes(EXPIRED)) await tap('确定')
  await back()
  await flush(10_000)
  await reLaunch('/pages/login/login')
})

test.each(
  Object.entries(methodsByCase).flatMap(([name, methods]) => seeds.map((seed) => [name, seed, methods] as const)),
)('%s: users are charged once, whatever fails, seed %i', async (name, seed, methods) => {
  // All choices come from this one sequence. An added or moved draw changes every later step of a
  // seed.
  const random = seededRandom(seed)
  const payment = cases[name]
  storage.remove('paymentAttempts')
  await openApp('/pages/login/login', { as: payment.as })
  const query = payment.query?.()
  // Charges from earlier cases are still in the records, so only the difference counts.
  let { charges } = countPayments()
  /** The number of charges that the user doesn't know about yet. */
  let unnoticed = 0
  /** Whether an earlier success may be shown again, because the login or the app ended in the meantime. */
  let mayRepeatSuccess = false
  const earlierOrders = rows('orders').length
  /** Orders that the app has reported to the children's backend as paid. */
  const reportedOrders: string[] = []
  function noteReport(url: string, body: string, isDone: boolean): undefined {
    if (isDone && /pmzUserOrder\/(pay|topUp)$/.test(url)) reportedOrders.push(JSON.parse(body).orderId)
  }
  const steps: string[] = []
  const check = (isCorrect: boolean, message: string) => expect(isCorrect, `${message}\n${steps.join('\n')}`).toBe(true)
  function countNewCharges() {
    const newCharges = countPayments().charges - charges
    // One charge may wait to be noticed, for example after a lost answer. A second one before the
    // user hears of the first means paying twice.
    check(newCharges + unnoticed <= 1, 'charged twice')
    charges += newCharges
    unnoticed += newCharges
  }
  /** Returns whether a success was shown. */
  async function buy(isReliable: boolean): Promise<boolean> {
    const isOtherChoice = !isReliable && Boolean(payment.otherSteps) && random.chance(0.3)
    const method = isReliable ? methods.at(-1)! : random.oneOf(methods)
    const password = isReliable || random.chance(0.8) ? '202612' : '111111'
    const fault = isReliable ? 'none' : random.oneOf(['none', 'lost', 'late', 'closed', 'logged out'] as const)
    // The number of payment requests that get through first: with 2, the fault starts at the
    // third. The count goes on when the user continues in a dialog.
    const faultyFrom = random.oneOf([0, 1, 2, 3, 4])
    steps.push([method, isOtherChoice ? 'other choice' : '', password, fault, faultyFrom].join(' '))
    closeToast()
    await flush(10_000)
    let requests = 0
    const isPayment = (url: string, body: string) =>
      /\/phone\/pay|password":"\d|[Pp]ay|zhiFu|Order|requests\/close/.test(url + body)
    const onThisConnection = (work: () => Promise<void>) =>
      onBadConnection((url, body, isDone) => {
        noteReport(url, body, isDone)
        // Late and logged-out faults strike before a request is done, and lost ones afterwards,
        // when the charge may already exist. Closing does either, depending on whether
        // `faultyFrom` is even.
        const isBefore = fault === 'late' || fault === 'logged out' || (fault === 'closed' && faultyFrom % 2 === 0)
        if (fault === 'none' || !isPayment(url, body) || isBefore === isDone || requests++ < faultyFrom) return
        if (fault !== 'logged out') return fault
        // Ends every login in the records instead of returning a fault, so the request itself goes
        // on, but without a session.
        for (const { id } of rows('sessions')) table('sessions').remove({ id } as object)
      }, work)
    await onThisConnection(async () => {
      await openPayment({ ...payment, steps: isOtherChoice ? payment.otherSteps : payment.steps }, query)
      // Without a connection or a login, the page or its payment methods may not have loaded.
      const offered = [...document.querySelectorAll('.radio-cell')].map(({ textContent }) => textContent)
      if (offered.some((text) => text.includes(method))) await pay(method, payment.button, password)
    })
    for (const title of [UNCLEAR, PAID_BEFORE]) {
      if (!screenText().includes(title)) continue
      steps.push(title)
      check(!isGuest(), 'a dialog covers the login page')
      // Has to come before `unnoticed` is reset, or the charge that this dialog is about would be
      // counted as a new one later.
      countNewCharges()
      // An unclear result may be shown without any charge, but a dialog about an earlier payment
      // needs one that the user hasn't seen or whose success may be repeated.
      check(title === UNCLEAR || unnoticed === 1 || mayRepeatSuccess, 'a dialog about nothing')
      unnoticed = 0
      mayRepeatSuccess = false
      const [decline, payAgain] = title === UNCLEAR ? ['先不支付', '重新支付'] : ['知道了', '再买一次']
      const paysAgain = isReliable || random.chance(0.5)
      steps.push(paysAgain ? payAgain : decline)
      await onThisConnection(async () => {
        await tap(paysAgain ? payAgain : decline)
        if (paysAgain) await completePayment(password)
      })
      const isShown = !paysAgain && SUCCESS.test(screenText())
      // The success may be shown again later if the user hasn't seen it yet.
      mayRepeatSuccess = isGuest() || (fault === 'closed' && !paysAgain && !isShown)
      if (isShown) return true
    }
    steps.push(screenText().slice(-60))
    countNewCharges()
    if (isGuest()) {
      // The success may still be on the screen although the login has ended. It counts as seen,
      // but the app may show it again after the next login.
      if (unnoticed && SUCCESS.test(screenText())) {
        unnoticed = 0
        mayRepeatSuccess = true
      }
      if (screenText().includes(EXPIRED)) await tap('确定')
      await openApp('/pages/login/login', { as: payment.as })
      return false
    }
    if (!SUCCESS.test(screenText())) return false
    // Exactly one charge must stand behind a success, whether it is from this attempt or an
    // earlier one.
    check(unnoticed === 1, 'a success without a charge')
    unnoticed = 0
    return true
  }
  for (let step = 0; step < 8; step++) {
    await buy(false)
    if (random.chance(0.3)) {
      steps.push('late requests arrive')
      // Requests that were held back can still charge the user, so the charges are counted again
      // right away.
      await deliver()
      countNewCharges()
    }
    if (random.chance(0.1)) {
      steps.push('two days later')
      await deliver()
      countNewCharges()
      vi.setSystemTime(Date.now() + 2 * DAY)
    }
  }
  await deliver()
  countNewCharges()
  if (payment.page.startsWith('/pages-pmz')) {
    // The user looks at the wallet instead of buying the same again.
    await onBadConnection(noteReport, () => openApp('/pages-pmz/billinquiry/qianbao', { query: { type: '3' } }))
    const newOrders = rows('orders').slice(earlierOrders)
    // Only orders paid from `platform` need a report; the others pass without one.
    const isReported = ({ id, paidFrom }: Row) => paidFrom !== 'platform' || reportedOrders.includes(String(id))
    check(newOrders.every(isReported), 'a payment is never reported')
  }
  // Five attempts may fail, for example because of dialogs left from earlier steps; the sixth
  // failure ends the test.
  for (let tries = 0; !(await buy(true)) || unnoticed; tries++) check(tries < 5, 'could not pay')
})
