/*
 * Fills several ledgers of test user 1 with sample entries, where positive cents are income and
 * negative ones spending.
 */
import { ledger } from '../shared/money/ledger'
import { seed } from '../shared/store/seeds'
import { seededPerson } from './people'

const HOUR = 3_600_000

seed(() => {
  const { id } = seededPerson(1)
  const earned: [name: string, cents: number, text: string, kind?: string][] = [
    ['vq', 50000, '余额充值', 'recharge'],
    ['vq', -6800, '上门维修定金'],
    ['pmz', 13000, '余额充值', 'alipay'],
    ['pmz', -1000, '100金币'],
    ['zvra doctor', 28800, '图文问诊收益'],
    ['dvq', 9900, '余额充值'],
    ['kvr coins', 8800, '邀请亲友奖励'],
    ['vouchers', 2000, '新人礼包'],
    ['vouchers', 1000, '邀请好友奖励'],
    ['vouchers', -800, '购买祭品抵扣'],
  ]
  // Rows run from oldest to newest: with ten rows, the first is dated 290 hours ago and the last
  // 29.
  for (const [place, [name, cents, text, kind]] of earned.entries())
    ledger(name).add(id, cents, text, { kind, createdAt: Date.now() - (earned.length - place) * 29 * HOUR })
})
