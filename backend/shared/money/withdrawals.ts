import type { Area } from 'records/mini-apps'
import { Refusal } from '../request/area'
import type { Person } from '../request/people'
import { centsOf, purse, yuan } from './purse'
import { notify } from '../talk/notices'
import { reviews } from '../time/reviews'
import { beforeLeaving } from '../person/leaving'
import { demandPayPassword } from '../person/secrets'

/** For the end of an account: nobody could be asked any more where the money went. */
export const ON_ITS_WAY = '您有提现正在处理，到账后才能注销账号'

/**
 * Takes money out of a purse, to an account that its owner has elsewhere: one at a time, with the pay password. The purse's
 * name begins with its mini-app, where its owner hears once the money is there.
 */
export function withdrawals(name: Area | `${Area} ${string}`, { least = 1 } = {}) {
  const area = name.split(' ', 1)[0] as Area
  const sent = reviews<{ cents: number; channel: string }>(
    `withdrawal ${name}`,
    ({ personId, record: { cents, channel } }) =>
      notify(personId, area, '提现到账', `您提现的${yuan(cents)}元已转入${channel}，请注意查收。`),
  )
  beforeLeaving(({ id }) => {
    if (sent.waits(id)) throw new Refusal(ON_ITS_WAY)
  })
  return function withdraw(me: Person, amount: unknown, channel: '微信' | '支付宝', password: unknown) {
    const cents = centsOf(amount)
    if (cents < least) throw new Refusal(`最低提现金额 ${yuan(least)} 元`)
    // It would arrive at nobody's.
    if (!(channel === '微信' ? me.wechat : me.alipayAccount)) throw new Refusal(`请先在安全中心绑定${channel}`)
    demandPayPassword(me, password)
    sent.file(me.id, { cents, channel })
    purse(name).take(me.id, cents, '提现', 'withdrawal')
  }
}
