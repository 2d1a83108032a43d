/*
 * Pages through a month of money movements and takes withdrawals, with a separate wallet for each
 * role. Both routes pick the wallet by `roleType` through `walletIn`, which refuses an unknown
 * role. Amounts come from the ledger in cents and leave the bills page divided by 100.
 */
import type { ProviderBill } from 'contract/zvra/earnings'
import { area, pagination, Refusal, type Data } from '../../shared/request/area'
import { ledger } from '../../shared/money/ledger'
import { dayText, timeText } from '../../shared/time/times'
import { withdrawals } from '../../shared/money/withdrawals'

const { route } = area('zvra')
const business = area('frs')

/** Names of the balances for `roleType` 1 to 4. */
const ledgerNames = ['zvra doctor', 'zvra nurse', 'zvra folk doctor', 'zvra user'] as const
/**
 * Passed on as `minCents`, so 20 means 0.20 yuan.
 */
const MIN_WITHDRAWAL = 20
const wallets = ledgerNames.map((name) => ({
  ...ledger(name),
  withdraw: withdrawals(name, { minCents: MIN_WITHDRAWAL }),
}))
function walletIn({ roleType }: Data) {
  // `roleType` counts from 1: 2 picks index 1, 'zvra nurse'. 5 or a missing value gives index 4 or
  // NaN, which finds no wallet.
  const wallet = wallets[Number(roleType) - 1]
  if (!wallet) throw new Refusal('请重新打开页面')
  return wallet
}

business.route('GET zvraUserMoney/page', ({ me, data }) => {
  const { bills, balance } = walletIn(data)
  const requestedMonth = String(data.createDate)
  // A missing or misshapen month falls back to the current one.
  const month = /^\d{4}-\d\d$/.test(requestedMonth) ? requestedMonth : dayText(Date.now()).slice(0, 7)
  const { rows, total } = bills(me.id, month, undefined, pagination(data))
  const list = rows.map(({ text, cents, createdAt }): ProviderBill => ({
    name: text,
    createDate: timeText(createdAt),
    num: cents / 100,
    blance: balance(me.id, createdAt) / 100,
  }))
  return { total, list, map: { balance: balance(me.id) / 100 } }
})

const [WECHAT, ALIPAY] = [1, 2]
route('POST withdraw', ({ me, data }) => {
  const channel = ({ [WECHAT]: '微信', [ALIPAY]: '支付宝' } as const)[Number(data.payType)]
  if (!channel) throw new Refusal('请选择提现方式')
  return walletIn(data).withdraw(me, data.money, channel, data.password)
})
