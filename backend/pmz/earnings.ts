/*
 * Shows users what they earned and spent, and exchanges received gifts for money. The monthly
 * lists share `monthPage`, which reads a ledger, looks up matching withdrawals and leaves the
 * format to a callback. `exchange` links its ledger entry to the gift through `about`, which the
 * gift earnings list later uses to show that gift.
 */
import type { ArticleSale, Commission, GivenGift, WalletMove } from 'contract/pmz/earnings'
import { yuan, type Ledger, type LedgerEntry } from '../shared/money/ledger'
import { roles } from '../shared/person/roles'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { authorOf, findPerson, userIdIn, type Person } from '../shared/request/people'
import { between, oneOf } from '../shared/store'
import { timeText } from '../shared/time/times'
import { advertisers } from './advertisers'
import { giftOf, givenGifts, pictureOf, type StoredGift } from './gifts'
import { articleMoney, giftMoney, promotionMoney, wallet } from './users'
import { withdrawals } from './withdrawals'

const { route, publicRoute } = area('pmz')

/** Returns one entry for promoters, who can sell products with videos, and none for other users. */
const distributorsOf = (personId = '') =>
  roles.has(personId, 'promoter') ? [{ distributorId: userIdIn('pmz', personId), ifLiquidation: 0 }] : []
publicRoute('POST pmzDistributor/selectList', ({ data }) => distributorsOf(findPerson(data.userId)?.id))

route('POST pmzUserOrder/getUserInfo', ({ me }) => {
  const pmzDistributor = distributorsOf(me.id)
  return {
    pmzVideoGiftEarnings: yuan(giftMoney.balance(me.id)),
    articleEarnings: yuan(articleMoney.balance(me.id)),
    pmzSellProductEarnings: yuan(promotionMoney.balance(me.id)),
    distributorId: pmzDistributor[0]?.distributorId,
    pmzDistributor,
    pmzAdvertiserEnter: advertisers.find({ personId: me.id }).map(({ id }) => ({ id })),
  }
})

/** Creates a handler that lists one month's entries of a balance. */
const monthPage =
  <Shown>(ledger: Ledger, shown: (entry: LedgerEntry, amount: string, paidOut?: number) => Shown) =>
  ({ me, data }: { me: Person; data: Data }) => {
    // Month 3 becomes 03. Missing or unreadable numbers become NaN and fail the pattern below, as
    // does month 13.
    const name = `${Number(data.year)}-${String(Number(data.month)).padStart(2, '0')}`
    if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(name)) throw new Refusal('请选择月份')
    const { rows, total } = ledger.bills(me.id, name, undefined, pagination(data))
    // Maps withdrawal ids to their states. An entry whose `about` is no withdrawal gets `paidOut`
    // undefined, which is how the callbacks tell income from a payout.
    const states = new Map(
      withdrawals.find({ id: oneOf(rows.map(({ about }) => about)) }).map(({ id, state }) => [id, state]),
    )
    // The amount loses its sign here, so a callback that needs the direction must read `cents`.
    const list = rows.map((entry) => shown(entry, yuan(Math.abs(entry.cents)), states.get(entry.about ?? '')))
    return { list, total }
  }

const [KEPT, EXCHANGED, WITHDRAWN] = [0, 1, 3]
const given = ({
  id,
  giftId,
  count,
  personId,
  authorId,
  popularity,
  cents,
  createdAt,
  exchangedAt,
}: StoredGift): GivenGift => ({
  id,
  giftId,
  giftName: giftOf(giftId).name,
  giveCount: count,
  createName: authorOf(personId).nickname,
  userName: authorOf(authorId).nickname,
  status: exchangedAt ? EXCHANGED : KEPT,
  renqizhi: popularity,
  earnings: yuan(cents),
  createTime: timeText(createdAt),
  updateTime: timeText(exchangedAt || createdAt),
})
route(
  'POST pmzVideoGift/selectPageEarnings',
  monthPage(giftMoney, ({ id, text, about, createdAt }, earnings, paidOut): GivenGift => {
    // Entries made by `exchange` carry the gift's id. Others are shown as withdrawals, with empty
    // gift fields and the withdrawal's state in `giftId`.
    const gift = givenGifts.get(about ?? '')
    if (gift) return given(gift)
    const time = timeText(createdAt)
    const who = { createName: '', giveCount: 0, renqizhi: 0 }
    return {
      ...who,
      id,
      giftId: String(paidOut),
      giftName: text,
      status: WITHDRAWN,
      earnings,
      createTime: time,
      updateTime: time,
    }
  }),
)

const [SOLD, PAID_OUT] = [3, 4]
route(
  'POST pmzArticleEarnings/selectPageEarnings',
  monthPage(articleMoney, ({ text: title, about, createdAt }, earnings, paidOut): ArticleSale => {
    // For a sale, `about` is read as a person's id and gives the name shown. A payout has no such
    // name.
    const isSale = paidOut === undefined
    return {
      userName: isSale && about ? authorOf(about).nickname : '',
      title,
      paymentMode: isSale ? SOLD : PAID_OUT,
      paymentState: paidOut ?? 1,
      earnings,
      updateTime: timeText(createdAt),
    }
  }),
)
// A sale sends its kind as a number and no district. A payout sends its text instead, with the
// withdrawal's state.
route(
  'POST pmzDistributionOrder/selectPageEarnings',
  monthPage(promotionMoney, ({ text, kind, createdAt }, commission, paidOut): Commission => ({
    orderType: paidOut === undefined ? Number(kind) : text,
    district: paidOut === undefined ? null : PAID_OUT,
    state: paidOut,
    commission,
    transactionTime: timeText(createdAt),
  })),
)

const [INCOME, EXPENSE] = [4, 1]
/**
 * Kinds that aren't listed here are sent as 3.
 */
const payWays: Record<string, number> = { wechat: 1, alipay: 2, apple: 4 }
route(
  'POST pmzUserOrder/selectPage',
  monthPage(wallet, ({ text, kind, cents, createdAt }, price): WalletMove => ({
    text,
    orderType: cents > 0 ? INCOME : EXPENSE,
    price,
    type: payWays[kind] ?? 3,
    createTime: timeText(createdAt),
  })),
)

/** Lists the gifts that the user has given (with `createId`) or received. */
route('POST pmzVideoGift/selectPage', ({ me, data }) => {
  // The same filter serves the list and the total, so the page count fits the rows.
  const match = data.createId ? { personId: me.id } : { authorId: me.id }
  return {
    list: givenGifts.find(match, { newest: true, ...pagination(data) }).map(given),
    total: givenGifts.count(match),
  }
})
/** Exchanges a received gift for money. Does nothing if this has already happened. */
export function exchange({ id, cents, giftId }: StoredGift, exchangedAt = Date.now()) {
  // The last argument lets the change through only while `exchangedAt` is still 0, so a repeated
  // request gets no gift back and adds no money twice.
  const gift = givenGifts.change(id, { exchangedAt }, { exchangedAt: 0 })
  if (gift) giftMoney.add(gift.authorId, cents, `兑换${giftOf(giftId).name}`, { about: id, createdAt: exchangedAt })
}
route('POST pmzVideoGift/update', ({ me, data }) => {
  const gift = givenGifts.get(String(data.id))
  // A missing gift and someone else's gift get the same answer.
  if (gift?.authorId !== me.id) throw new Refusal('记录不存在或已删除')
  exchange(gift)
})

/**
 * Reads the text as China time, so 2024-05-01 00:00:00 is 16:00 UTC on 30 April. Unreadable text
 * gives NaN, which the route refuses.
 */
const timeIn = (text: unknown) => Date.parse(`${String(text).replace(' ', 'T')}+08:00`)
/** Lists the gifts for which the caller has spent coins. */
route('POST pmzGiftSendRecord/selectPage', ({ me, data }) => {
  const [from, to] = [timeIn(data.startTime), timeIn(data.endTime)]
  if (!from || !to) throw new Refusal('请选择月份')
  // At least 1 coin leaves out gifts that came entirely from the giver's stock. The added 999 ms
  // include the whole last second.
  const match = { personId: me.id, coins: between(1, Number.MAX_SAFE_INTEGER), createdAt: between(from, to + 999) }
  // Dividing by the price gives the number bought with coins. Of 5 gifts at 20 coins with 2
  // already owned, 60 coins were spent, so 3 are shown.
  const list = givenGifts.find(match, { newest: true, ...pagination(data) }).map(({ giftId, coins, createdAt }) => {
    const gift = giftOf(giftId)
    return {
      giftImg: pictureOf(gift),
      giftName: gift.name,
      coinConsumeCount: coins / gift.price,
      totalCoin: coins,
      createTime: timeText(createdAt),
    }
  })
  return { list, total: givenGifts.count(match) }
})
