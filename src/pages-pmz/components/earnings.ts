import type { GivenGift, WalletMove } from 'contract/pmz/earnings'
import { rowsOf } from '@/common/answers'
import { partialResults } from '@/common/calls'
import { userId } from '@/common/session'
import type { Bill } from '@/components/pay/bill-row.vue'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** The numbers of the balances in the children's mini-app. */
const [GIFTS, ARTICLES] = [0, 1]
export const [PROMOTION, WALLET] = [2, 3]
export const balanceNames = ['礼物收益', '文章收益', '推广收益', '钱包余额']

/**
 * Loads the balances in yuan, in the order of `balanceNames`, and the coins. Values that can't be loaded are missing.
 */
export async function loadBalances() {
  const [summary, me] = await partialResults(request(pmzApi.pmzUserOrderinfo, {}, 'POST'), request(pmzApi.GetUser, {}))
  const [earned, user] = [summary?.data, me?.data]
  const known = (amount: number | string | null = 0) => Number(amount) || 0
  return {
    amounts: [
      earned && known(earned.pmzVideoGiftEarnings),
      earned && known(earned.articleEarnings),
      earned && known(earned.pmzSellProductEarnings),
      user && known(user.balance),
    ],
    coins: user && known(user.giftCoin),
    user,
  }
}

export const giftName = ({ giftName }: Pick<GivenGift, 'giftName'>) => giftName || '惊喜礼物'

/**
 * The backend's values for withdrawn gift earnings, other withdrawals, and refused ones. Withdrawals are shown with a
 * minus, unless they were refused.
 */
const [PAID_OUT_GIFTS, PAID_OUT, REFUSED] = [3, 4, 2]
const signed = (amount: number | string, isPaidOut: boolean, state?: number | string | null) =>
  `${isPaidOut ? (Number(state) === REFUSED ? '' : '-') : '+'}${amount}`

const commissions: Record<string, string> = {
  1: '平台',
  2: '区域分佣',
  3: '礼物分佣',
  4: '文章分佣',
  5: '带货分佣',
  6: '商品分佣',
  99: 'vip奖励金',
}
const CAME = [4, 8, 9, 10]
const payWays: Record<number, string> = { 1: '微信', 2: '支付宝', 3: '钱包' }
const moveOf = ({ text: title, createTime: time, orderType, price, type }: WalletMove): Bill => ({
  title,
  time,
  amount: `${CAME.includes(Number(orderType)) ? '+' : '-'}${price}`,
  note: payWays[type],
})

/** One page of a balance's entries in a month ("2026-04"). */
export async function loadBills(kind: number, date: string, pageNo: number): Promise<{ rows: Bill[]; total?: number }> {
  const [year, month] = date.split('-').map(Number)
  const page = { pageNo, pageSize: 10, month, year }
  const me = userId('pmz')
  if (kind === GIFTS) {
    const ask = { ...page, userId: me, status: 1 } as const
    const { rows, total } = rowsOf(await request(pmzApi.pmzVideoGiftselectPageEarnings, ask, 'POST'))
    const bills = rows.map((gift) => {
      const isPaidOut = Number(gift.status) === PAID_OUT_GIFTS
      const title = isPaidOut
        ? gift.createName + giftName(gift)
        : `${gift.createName}赠送${gift.giveCount}个${giftName(gift)}`
      return { title, time: gift.updateTime, amount: signed(gift.earnings, isPaidOut, gift.giftId) }
    })
    return { rows: bills, total }
  }
  if (kind === ARTICLES) {
    const ask = { ...page, createId: me, status: 0 } as const
    const { rows, total } = rowsOf(await request(pmzApi.pmzArtselectPageEarningse, ask, 'POST'))
    const bills = rows.map(({ userName, title, paymentMode, paymentState, earnings, updateTime: time }) => {
      const isPaidOut = Number(paymentMode) === PAID_OUT
      return {
        title: isPaidOut ? title : `${userName} ${title}`,
        time,
        amount: signed(earnings, isPaidOut, paymentState),
      }
    })
    return { rows: bills, total }
  }
  if (kind === PROMOTION) {
    const { data } = await request(pmzApi.pmzUserOrderinfo, {}, 'POST')
    const ask = { ...page, distributorId: data.distributorId ?? '' }
    const { rows, total } = rowsOf(await request(pmzApi.pmzselectPageEarnings, ask, 'POST'))
    const bills = rows.map(({ orderType, district, state, commission, transactionTime: time }) => ({
      title: commissions[orderType] ?? String(orderType),
      time,
      amount: signed(commission, Number(district) === PAID_OUT, state),
    }))
    return { rows: bills, total }
  }
  const { rows, total } = rowsOf(
    await request(pmzApi.pmzUserOrderselectPage, { ...page, userId: me, status: 1 }, 'POST'),
  )
  return { rows: rows.map(moveOf), total }
}
