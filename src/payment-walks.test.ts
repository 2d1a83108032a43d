import { expect, test } from 'vitest'
import { reLaunch } from '@/platform/navigation'
import { openApp, pass, screenText, tap } from '../test/app'
import { dice } from '../test/dice'
import { AGAIN, arrive, begin, cases, CHANGED, complete, counted, onBadLine, pay } from '../test/payments'

const walks = {
  'Pimzel, coins from the wallet': ['钱包', '支付宝'],
  'Kelvaro, an offering': ['金币支付', '代金券支付', '支付宝支付'],
  'services, recruiting days': ['余额支付', '支付宝'],
  'services, a position on top': ['余额支付', '微信支付'],
  'business, a need': ['开心币支付', '支付宝'],
  'services, the balance': ['支付宝', '微信支付'],
  'Lunetta, a membership': ['支付宝支付'],
}
/** What is asked about an earlier payment, and how to answer. */
const QUESTIONS = [
  [CHANGED, '取消', '另外购买'],
  [AGAIN, '不用了', '再买一次'],
]
const SUCCESS = /支付成功|充值成功|购买成功|没有重复扣款|支付结果确认中/
const { SEED = '1', ROUNDS = '2' } = process.env
const seeds = Array.from({ length: Number(ROUNDS) }, (_, place) => Number(SEED) + place)

test.each(Object.entries(walks).flatMap(([name, ways]) => seeds.map((seed) => ({ name, ways, seed }))))(
  '$name: nobody pays twice unasked on a bad line, seed $seed',
  async ({ name, ways, seed }) => {
    const luck = dice(seed)
    const one = cases[name]
    await openApp('/pages/login/login', { as: one.as })
    const query = one.query?.()
    let { charges } = counted()
    /** Payments of which their payer hasn't read. */
    let unread = 0
    const steps: string[] = []
    const read = (isRight: boolean, fault: string) => expect(isRight, `${fault}\n${steps.join('\n')}`).toBe(true)
    /** What has been taken since the last look. */
    function look() {
      const taken = counted().charges - charges
      read(taken + unread <= 1, 'paid twice')
      charges += taken
      unread += taken
    }
    async function buy(isCalm: boolean) {
      const isOther = !isCalm && Boolean(one.others) && luck.chance(0.3)
      const way = isCalm ? ways.at(-1)! : luck.among(ways)
      const password = isCalm || luck.chance(0.8) ? '202612' : '111111'
      const line = isCalm ? 'fine' : luck.among(['fine', 'lost', 'late'] as const)
      const from = luck.among([0, 1, 2])
      steps.push([way, isOther ? 'others' : '', password, line, from].join(' '))
      // What was read before is gone by then.
      if (screenText().includes('知道了')) await tap('知道了')
      await pass(10_000)
      let calls = 0
      const isAsked = (url: string, body: string) => /\/phone\/pay|password":"\d|[Pp]ay|zhiFu|Order/.test(url + body)
      const work = async () => {
        await begin({ ...one, steps: isOther ? one.others : one.steps }, query)
        // On a bad line the way to pay may not even be reached.
        if (document.querySelector('.radio-cell')) await pay(way, one.button, password)
      }
      const onThisLine = (work: () => Promise<void>) =>
        onBadLine((url, body, isDone) => {
          if (line === 'fine' || !isAsked(url, body) || (line === 'late') === isDone) return
          return calls++ >= from ? line : undefined
        }, work)
      await onThisLine(work)
      for (const [question, no, yes] of QUESTIONS) {
        if (!screenText().includes(question)) continue
        steps.push(question)
        read(counted().charges - charges + unread === 1, 'asked about nothing')
        look()
        if (!isCalm && luck.chance(0.5)) return tap(no)
        unread = 0
        await onThisLine(async () => {
          await tap(yes)
          await complete(password)
        })
      }
      steps.push(screenText().slice(-60))
      look()
      if (!SUCCESS.test(screenText())) return
      read(unread === 1, 'a success that nobody has paid')
      unread = 0
    }
    for (let step = 0; step < 6; step++) {
      await buy(false)
      if (!luck.chance(0.3)) continue
      steps.push('late calls arrive')
      await arrive()
      look()
    }
    await arrive()
    look()
    for (let tries = 0; unread || !SUCCESS.test(screenText()); tries++) {
      read(tries < 5, 'no way to pay')
      await buy(true)
    }
    await pass(10_000)
    await reLaunch('/pages/login/login')
  },
)
