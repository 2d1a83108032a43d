/*
 * Lets users withdraw money from one of four balances to WeChat, Alipay or a bank card. A request
 * is stored as waiting and debited at once, then approved by a delayed job or, for Alipay, earlier
 * through `autoHandle`. Both ways end in `payOut`, which changes the state and notifies the user.
 */
import { centsOf, yuan } from '../shared/money/ledger'
import { notifyOfWithdrawal, WITHDRAWAL_PENDING } from '../shared/money/withdrawals'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { area, Refusal, requireOwn } from '../shared/request/area'
import { table, type Row } from '../shared/store'
import { delayedJob } from '../shared/time/jobs'
import { timeText } from '../shared/time/times'
import { bankCards } from '../vj/payout'
import { dictionary } from './dictionaries'
import { wrongPassword } from './payments'
import { articleMoney, giftMoney, promotionMoney, wallet } from './users'

const { route } = area('pmz')

const [WAITING, APPROVED] = [0, 1]
const [WECHAT, ALIPAY, CARD] = [1, 2, 3]
const [LEAST, MOST] = [1, 5000]
dictionary('pmzBuyerWithdrawal', [
  { dictName: '支付宝自动到账', dictDescribe: 'true' },
  { dictName: '到账时间', dictDescribe: '1-3个工作日' },
  { dictName: '手续费', dictDescribe: '0' },
  { dictName: '最低提现金额', dictDescribe: String(LEAST) },
  { dictName: '最高提现金额', dictDescribe: String(MOST) },
])

interface Withdrawal extends Row {
  personId: string
  /** Balance that is paid out: 1 gifts, 2 articles, 3 promotion, 4 wallet. */
  source: number
  cents: number
  /**
   * Payout method: 1 WeChat, 2 Alipay, 3 bank card.
   */
  way: number
  card: string
  state: number
  /**
   * Stays 0 while the withdrawal is waiting, which the list shows as a null `handleTime`.
   */
  handledAt: number
}
export const withdrawals = table<Withdrawal>('children_withdrawals', 'personId')

function payOut(id: string) {
  // Changes the row only while it is waiting. The job and `autoHandle` can both get here for one
  // withdrawal, and the second finds nothing to change, so the user is notified once.
  const done = withdrawals.change(id, { state: APPROVED, handledAt: Date.now() }, { state: WAITING })
  if (!done) return
  const where = { [WECHAT]: '微信', [ALIPAY]: '支付宝', [CARD]: `尾号${done.card.slice(-4)}的银行卡` }[done.way]
  notifyOfWithdrawal(done.personId, 'pmz', done.cents, where!)
}
// Blocks the deletion of an account while a withdrawal is still waiting.
beforeAccountDeletion(({ id: personId }) => {
  if (withdrawals.first({ personId, state: WAITING })) throw new Refusal(WITHDRAWAL_PENDING)
})
/** Withdrawals are approved automatically, because nobody reviews them. */
const payOutLater = delayedJob<string>('children withdrawal', payOut)
const SOON = 15_000

route('POST pmzBuyerWithdrawal/save', ({ me, data }) => {
  const [source, way] = [Number(data.earningsType), Number(data.withdrawType)]
  // Sources start at 1, so 3 picks index 2, the promotion balance. Zero, 5 or text finds no
  // balance and is refused.
  const money = [giftMoney, articleMoney, promotionMoney, wallet][source - 1]
  if (!money) throw new Refusal('请选择提现余额')
  const cents = centsOf(data.withdrawalMoney)
  // Limits are in yuan and amounts in cents, so 100 to 500000 cents are accepted, both ends
  // included.
  if (cents < LEAST * 100) throw new Refusal(`提现金额不能小于${LEAST}元`)
  if (cents > MOST * 100) throw new Refusal(`提现金额不能大于${MOST}元`)
  // Searches only the user's own cards, so another person's card number counts as not bound.
  const card = way === CARD ? bankCards.first({ personId: me.id, cardNumber: String(data.bankCard) })?.cardNumber : ''
  // An unknown method gives undefined here and is refused as well.
  const isBound = { [WECHAT]: Boolean(me.wechat), [ALIPAY]: Boolean(me.alipayAccount), [CARD]: Boolean(card) }[way]
  if (!isBound) throw new Refusal('请先绑定收款账户')
  // Each balance can have one waiting withdrawal; the other balances stay available.
  if (withdrawals.first({ personId: me.id, source, state: WAITING }))
    throw new Refusal('上一笔提现正在审核，请耐心等待')
  const wrong = wrongPassword(me, data.payPassword)
  // The password problem is returned as the response, before anything is stored or debited.
  if (wrong) return wrong
  const { id } = withdrawals.add({ personId: me.id, source, cents, way, card: card!, state: WAITING, handledAt: 0 })
  if (money.balance(me.id) < cents) throw new Refusal('余额不足')
  money.add(me.id, -cents, '提现', { kind: 'withdrawal', about: id })
  payOutLater(id, SOON)
  return { withdrawalId: id }
})
route('POST pmzBuyerWithdrawal/autoHandle', ({ me, data }) => {
  const { id, way } = requireOwn(withdrawals, data.withdrawalId, me)
  // Other methods are left to the delayed job.
  if (way === ALIPAY) payOut(id)
})
route('POST pmzBuyerWithdrawal/selectList', ({ me, data }) =>
  withdrawals
    .find({ personId: me.id, way: Number(data.withdrawType) }, { newest: true, limit: 100 })
    .map(({ state, card, cents, createdAt, handledAt }) => ({
      state,
      bankCard: card,
      withdrawalMoney: yuan(cents),
      applyTime: timeText(createdAt),
      handleTime: handledAt ? timeText(handledAt) : null,
    })),
)
route('GET bank/getAll', ({ me }) => {
  const list = bankCards.find({ personId: me.id }).map(({ cardType, cardNumber }) => ({
    bankName: cardType,
    bankCard: cardNumber,
  }))
  return { list, total: list.length }
})
