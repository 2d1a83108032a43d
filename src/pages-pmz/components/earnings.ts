/*
 * Loads a user's balances and the monthly bills behind each of them. The position of a balance in
 * the list doubles as the kind that selects its bills. Each kind has its own backend query and row
 * format, which are converted to the same Bill shape with a signed amount. Earnings lists mix
 * income with withdrawals, so every row is first classified by a code and then given its sign and,
 * for gifts and articles, its title.
 */
import type { GivenGift, WalletMove } from 'contract/pmz/earnings'
import { rowsOf } from '@/common/responses'
import { partialResults } from '@/common/calls'
import { userId } from '@/common/session'
import type { Bill } from '@/components/pay/bill-row.vue'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** The kinds of balances, as positions in `balanceNames`. */
const [GIFTS, ARTICLES] = [0, 1]
/**
 * These positions must match both balanceNames and the order of amounts in loadBalances, so a new
 * balance has to be added in all three places.
 */
export const [PROMOTION, WALLET] = [2, 3]
export const balanceNames = ['礼物收益', '文章收益', '推广收益', '钱包余额']

/** `amounts` are in yuan, in the order of `balanceNames`. Those that can't be loaded are `undefined`. */
export async function loadBalances() {
  // The two requests can fail separately: the first supplies the three earnings, the second the
  // wallet balance and the coins.
  const [summary, me] = await partialResults(request(pmzApi.pmzUserOrderinfo, {}, 'POST'), request(pmzApi.GetUser, {}))
  const [earnings, user] = [summary?.data, me?.data]
  // Missing, null and non-numeric amounts become 0. The checks before each call keep a balance
  // that wasn't loaded undefined, so that it can be told from a real 0.
  const toNumber = (amount: number | string | null = 0) => Number(amount) || 0
  return {
    amounts: [
      earnings && toNumber(earnings.pmzVideoGiftEarnings),
      earnings && toNumber(earnings.articleEarnings),
      earnings && toNumber(earnings.pmzSellProductEarnings),
      user && toNumber(user.balance),
    ],
    coins: user && toNumber(user.giftCoin),
    user,
  }
}

export const giftName = ({ giftName }: Pick<GivenGift, 'giftName'>) => giftName || '惊喜礼物'

/** The backend's codes for entries that are withdrawals, and for refused withdrawals. */
const [GIFT_WITHDRAWAL, WITHDRAWAL, REFUSED] = [3, 4, 2]
/**
 * Income of 12 gives "+12" and a withdrawal "-12". A refused withdrawal gives "12" without a sign,
 * as the state is looked at for withdrawals only.
 */
const signedAmount = (amount: number | string, isWithdrawal: boolean, state?: number | string | null) =>
  `${isWithdrawal ? (Number(state) === REFUSED ? '' : '-') : '+'}${amount}`

const commissions: Record<string, string> = {
  1: '平台',
  2: '区域分佣',
  3: '礼物分佣',
  4: '文章分佣',
  5: '带货分佣',
  6: '商品分佣',
  99: 'vip奖励金',
}
/**
 * Order types that add to the wallet; all others get a minus sign. They are compared as numbers,
 * so "8" matches as well as 8.
 */
const INCOMING = [4, 8, 9, 10]
const paymentMethods: Record<number, string> = { 1: '微信', 2: '支付宝', 3: '钱包' }
const billOf = ({ text: title, createTime: time, orderType, price, type }: WalletMove): Bill => ({
  title,
  time,
  amount: `${INCOMING.includes(Number(orderType)) ? '+' : '-'}${price}`,
  note: paymentMethods[type],
})

/** `date` is a month, such as "2026-04". */
export async function loadBills(kind: number, date: string, pageNo: number): Promise<{ rows: Bill[]; total?: number }> {
  // Number drops the leading zero, so "2026-04" is queried as year 2026 and month 4.
  const [year, month] = date.split('-').map(Number)
  const page = { pageNo, pageSize: 10, month, year }
  const me = userId('pmz')
  if (kind === GIFTS) {
    const query = { ...page, userId: me, status: 1 } as const
    const { rows, total } = rowsOf(await request(pmzApi.pmzVideoGiftselectPageEarnings, query, 'POST'))
    const bills = rows.map((gift) => {
      // On withdrawal rows, giftId is what signedAmount compares with the refused code.
      const isWithdrawal = Number(gift.status) === GIFT_WITHDRAWAL
      const title = isWithdrawal
        ? (gift.createName ?? '') + giftName(gift)
        : `${gift.createName}赠送${gift.giveCount}个${giftName(gift)}`
      return { title, time: gift.updateTime, amount: signedAmount(gift.earnings, isWithdrawal, gift.giftId) }
    })
    return { rows: bills, total }
  }
  if (kind === ARTICLES) {
    const query = { ...page, createId: me, status: 0 } as const
    const { rows, total } = rowsOf(await request(pmzApi.pmzArtselectPageEarningse, query, 'POST'))
    const bills = rows.map(({ userName, title, paymentMode, paymentState, earnings, updateTime: time }) => {
      const isWithdrawal = Number(paymentMode) === WITHDRAWAL
      return {
        title: isWithdrawal ? title : `${userName} ${title}`,
        time,
        amount: signedAmount(earnings, isWithdrawal, paymentState),
      }
    })
    return { rows: bills, total }
  }
  if (kind === PROMOTION) {
    // The promotion query needs the distributor's id, which is fetched anew for each page. If this
    // request fails, the bills aren't requested.
    const { data } = await request(pmzApi.pmzUserOrderinfo, {}, 'POST')
    const query = { ...page, distributorId: data.distributorId ?? '' }
    const { rows, total } = rowsOf(await request(pmzApi.pmzselectPageEarnings, query, 'POST'))
    // An order type without a name in commissions shows its code as the title.
    const bills = rows.map(({ orderType, district, state, commission, transactionTime: time }) => ({
      title: commissions[orderType] ?? String(orderType),
      time,
      amount: signedAmount(commission, Number(district) === WITHDRAWAL, state),
    }))
    return { rows: bills, total }
  }
  // Reached by WALLET and by any kind not handled above. Here the sign depends on the order type,
  // not on a withdrawal code.
  const { rows, total } = rowsOf(
    await request(pmzApi.pmzUserOrderselectPage, { ...page, userId: me, status: 1 }, 'POST'),
  )
  return { rows: rows.map(billOf), total }
}
