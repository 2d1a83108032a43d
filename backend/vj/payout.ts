/*
 * Keeps the accounts that a user can be paid to: one WeChat and one Alipay account as fields of
 * the person, and any number of bank cards as rows of their own table. Input is checked before it
 * is stored, and a card is changed or deleted only after `requireOwn` has matched it to the user.
 */
import type { Account, StoredFields } from 'contract'
import type { BankCardRecord } from 'contract/vj/payout'
import { wechatUser } from '../phone'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { validTexts } from '../shared/request/validation'
import { people } from '../shared/request/people'
import { table, type Row } from '../shared/store'

const { route } = area('vj')

type BankCard = Row & BankCardRecord & { personId: string }
export const bankCards = table<BankCard>('bank_cards', 'personId')

function validCard(data: Data): Omit<BankCardRecord, 'id'> {
  const card = validTexts(data, { cardHolderName: 20, cardNumber: 19, cardType: 40, phone: 11 })
  if (!card.cardHolderName || !card.cardType || !card.phone) throw new Refusal('请完善银行卡信息')
  // Accepts 16 to 19 digits and nothing else, so a number typed with spaces is refused.
  if (!/^\d{16,19}$/.test(card.cardNumber)) throw new Refusal('请输入正确的银行卡号')
  return card satisfies StoredFields<Account['POST userBankCard/add' | 'POST userBankCard/update']>
}

route('POST updateWxAccount', ({ me, data }) => {
  const wechat = wechatUser(String(data.code))
  // Refusing here leaves an account that was linked earlier in place.
  if (!wechat) throw new Refusal('微信授权已失效，请重试')
  people.change(me.id, { wechat })
  return new Reply('绑定成功')
})
route('POST deleteWX', ({ me }) => {
  people.change(me.id, { wechat: undefined })
  return new Reply('已解除绑定')
})
route('POST bindAlipay', ({ me, data }) => {
  const { alipayName, alipayAccount } = validTexts(data, { alipayName: 20, alipayAccount: 60 })
  if (!alipayName || !alipayAccount) throw new Refusal('请输入姓名和账号')
  people.change(me.id, { alipayName, alipayAccount })
  return new Reply('保存成功')
})

route('GET userBankCard/list', ({ me }) => bankCards.find({ personId: me.id }))
route('POST userBankCard/add', ({ me, data }) => {
  // `personId` comes after the spread and is taken from the session, so the request can't choose
  // the owner.
  bankCards.add({ ...validCard(data), personId: me.id })
  return new Reply('添加成功')
})
route('POST userBankCard/update', ({ me, data }) => {
  // `requireOwn` is evaluated before `validCard`, so ownership is settled before the new fields
  // are looked at. The update replaces the card's fields but not its `personId`.
  bankCards.change(requireOwn(bankCards, data.id, me).id, validCard(data))
  return new Reply('修改成功')
})
route('POST userBankCard/delete', ({ me, data }) => {
  bankCards.remove({ id: requireOwn(bankCards, data.id, me).id })
  return new Reply('删除成功')
})
