import type { Area } from 'records/mini-apps'
import { Refusal, Reply } from '../request/area'
import type { Person } from '../request/people'
import { centsOf, ledger, yuan } from './ledger'
import { notify } from '../talk/notices'
import { reviews } from '../time/reviews'
import { beforeAccountDeletion } from '../person/account-deletion'
import { requirePayPassword } from '../person/secrets'

/** Shown to users who try to delete their account during a withdrawal. */
export const WITHDRAWAL_PENDING = '您有提现正在处理，到账后才能注销账号'

/** Tells the user that a withdrawal is complete. `account` is where the money would go. */
export const notifyOfWithdrawal = (personId: string, area: Area, cents: number, account: string) =>
  notify(personId, area, '提现结果', `您的${yuan(cents)}元提现已完成。这是模拟提现，不会真的转入${account}。`)

/** Returns a function that pays out money from the balance `name` to WeChat or Alipay. */
export function withdrawals(name: Area | `${Area} ${string}`, { minCents = 1 } = {}) {
  const area = name.split(' ', 1)[0] as Area
  const pending = reviews<{ cents: number; channel: string }>(
    `withdrawal ${name}`,
    ({ personId, record: { cents, channel } }) => notifyOfWithdrawal(personId, area, cents, channel),
  )
  beforeAccountDeletion(({ id }) => {
    if (pending.waits(id)) throw new Refusal(WITHDRAWAL_PENDING)
  })
  return function withdraw(me: Person, amount: unknown, channel: '微信' | '支付宝', password: unknown) {
    const cents = centsOf(amount)
    if (cents < minCents) throw new Refusal(`最低提现金额 ${yuan(minCents)} 元`)
    if (!(channel === '微信' ? me.wechat : me.alipayAccount)) throw new Refusal(`请先在安全中心绑定${channel}`)
    requirePayPassword(me, password)
    pending.submit(me.id, { cents, channel })
    ledger(name).take(me.id, cents, '提现', 'withdrawal')
    return new Reply('提现申请已提交。这是模拟提现，不会真的到账')
  }
}
