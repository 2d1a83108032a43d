/*
 * Plays random series of purchases against the app and checks after every attempt that no user is
 * charged twice without knowing it. `buy` makes one attempt with a random method, password and
 * connection fault, and `count` compares the backend's charges with the last known number.
 * `unread` and `isHalfRead` carry what the user has been told from one attempt to the next. After
 * eight such attempts and the delivery of held requests, calm attempts without faults have to end
 * in a success that leaves nothing unread.
 */
import { closeToast } from 'vant/es/toast'
import { afterEach, expect, test, vi } from 'vitest'
import { isGuest } from '@/common/session'
import { reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { back, flush, openApp, screenText, tap } from '../test/app'
import { dice } from '../test/dice'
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
import { rows, table } from '../test/records'

const walks = {
  'Pimzel, coins from the wallet': ['钱包', '支付宝'],
  'Kelvaro, an offering': ['金币支付', '代金券支付', '支付宝支付'],
  'services, recruiting days': ['余额支付', '支付宝'],
  'services, a position on top': ['余额支付', '微信支付'],
  'business, a need': ['开心币支付', '支付宝'],
  'services, the balance': ['支付宝', '微信支付'],
  'Lunetta, a membership': ['支付宝支付'],
}
const UNCLEAR = '支付结果不明'
/**
 * The lookbehind keeps “上次已支付成功” from counting as a success, because that text speaks of an
 * earlier payment. “支付结果确认中” does count as one.
 */
const SUCCESS = /(?<!上次已)支付成功|充值成功|购买成功|支付结果确认中/
const EXPIRED = '登录状态已失效'
const DAY = 24 * 3600_000
const { SEED = '1', ROUNDS = '2' } = process.env
/**
 * The defaults give seeds 1 and 2; SEED=7 with ROUNDS=3 gives 7, 8 and 9, and every walk runs once
 * for each.
 */
const seeds = Array.from({ length: Number(ROUNDS) }, (_, index) => Number(SEED) + index)

// A failed walk leaves a dialog open.
afterEach(async () => {
  await back()
  await flush(10_000)
  await reLaunch('/pages/login/login')
})

test.each(Object.entries(walks).flatMap(([name, ways]) => seeds.map((seed) => [name, seed, ways] as const)))(
  '%s: users are charged once, whatever fails, seed %i',
  async (name, seed, ways) => {
    const luck = dice(seed)
    const one = cases[name]
    storage.remove('paymentAttempts')
    await openApp('/pages/login/login', { as: one.as })
    const query = one.query?.()
    let { charges } = countPayments()
    /** The number of charges that the user doesn't know about yet. */
    let unread = 0
    /** Whether the login has ended while a success was shown. The app may then show it again. */
    let isHalfRead = false
    const steps: string[] = []
    const check = (isRight: boolean, fault: string) => expect(isRight, `${fault}\n${steps.join('\n')}`).toBe(true)
    function count() {
      const taken = countPayments().charges - charges
      // A new charge is only allowed while none is unread. With one unread after a lost response,
      // one more taken makes 2 and fails.
      check(taken + unread <= 1, 'charged twice')
      charges += taken
      unread += taken
    }
    /** Tries to pay. Returns whether a success was shown. */
    async function buy(isCalm: boolean): Promise<boolean> {
      const isOther = !isCalm && Boolean(one.otherSteps) && luck.chance(0.3)
      const way = isCalm ? ways.at(-1)! : luck.among(ways)
      const password = isCalm || luck.chance(0.8) ? '202612' : '111111'
      const fault = isCalm ? 'none' : luck.among(['none', 'lost', 'late', 'closed', 'logged out'] as const)
      const from = luck.among([0, 1, 2, 3, 4])
      steps.push([way, isOther ? 'other choice' : '', password, fault, from].join(' '))
      closeToast()
      await flush(10_000)
      // Both uses of the connection below share this counter. The first `from` matching requests
      // pass, then the fault hits all later ones, also while a dialog is answered.
      let requests = 0
      const isPayment = (url: string, body: string) =>
        /\/phone\/pay|password":"\d|[Pp]ay|zhiFu|Order|requests\/close/.test(url + body)
      const onThisConnection = (work: () => Promise<void>) =>
        onBadConnection((url, body, isDone) => {
          // “late” and “logged out” strike before a request is handled and “lost” strikes
          // afterwards. “closed” does either: before for an even `from`, after for an odd one.
          const isBefore = fault === 'late' || fault === 'logged out' || (fault === 'closed' && from % 2 === 0)
          if (fault === 'none' || !isPayment(url, body) || isBefore === isDone || requests++ < from) return
          if (fault !== 'logged out') return fault
          for (const { id } of rows('sessions')) table('sessions').remove({ id } as object)
        }, work)
      await onThisConnection(async () => {
        await openPayment({ ...one, steps: isOther ? one.otherSteps : one.steps }, query)
        // Without a connection the page may not have loaded.
        if (document.querySelector('.radio-cell')) await pay(way, one.button, password)
      })
      // The order matters: answering UNCLEAR can lead to PAID_BEFORE, which the second round finds
      // because it reads the screen anew.
      for (const title of [UNCLEAR, PAID_BEFORE]) {
        if (!screenText().includes(title)) continue
        steps.push(title)
        check(!isGuest(), 'a dialog covers the login page')
        count()
        check(title === UNCLEAR || unread === 1 || isHalfRead, 'a dialog about nothing')
        unread = 0
        isHalfRead = false
        // After checking the balance, the user may pay again.
        const [no, yes] = title === UNCLEAR ? ['先不支付', '重新支付'] : ['知道了', '再买一次']
        const isAgain = isCalm || luck.chance(0.5)
        steps.push(isAgain ? yes : no)
        await onThisConnection(async () => {
          await tap(isAgain ? yes : no)
          if (isAgain) await completePayment(password)
        })
        const isShown = !isAgain && !isOther && SUCCESS.test(screenText())
        // The attempt stays if the login has ended, or the app was closed before it showed the success.
        isHalfRead = isGuest() || (fault === 'closed' && !isAgain && !isShown)
        if (isShown) return true
      }
      steps.push(screenText().slice(-60))
      count()
      if (isGuest()) {
        if (unread && SUCCESS.test(screenText())) {
          unread = 0
          isHalfRead = true
        }
        if (screenText().includes(EXPIRED)) await tap('确定')
        await openApp('/pages/login/login', { as: one.as })
        return false
      }
      // `unread` keeps its value here, so a charge that showed no success must still be announced
      // by a later attempt.
      if (!SUCCESS.test(screenText())) return false
      check(unread === 1, 'a success without a charge')
      unread = 0
      return true
    }
    for (let step = 0; step < 8; step++) {
      await buy(false)
      if (luck.chance(0.3)) {
        steps.push('late requests arrive')
        await deliver()
        count()
      }
      if (luck.chance(0.1)) {
        steps.push('two days later')
        await deliver()
        count()
        vi.setSystemTime(Date.now() + 2 * DAY)
      }
    }
    await deliver()
    count()
    // Stops once a success is shown and no charge is unread; the sixth attempt that misses this
    // fails the walk.
    for (let tries = 0; !(await buy(true)) || unread; tries++) check(tries < 5, 'no way to pay')
  },
)
