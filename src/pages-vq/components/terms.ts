import { succeeded } from '@/common/answers'
import type { Term } from '@/components/pay/term-choice.vue'
import { requset } from '@/utils/requset'

/** Days that can be bought, by the number of their list; a term is known by its days. */
export async function termsOf(type: number): Promise<Term[]> {
  type Offer = { days: number; intro: string; money: string }
  const answer = await requset<Offer[]>({ url: 'companyTimeLimitMoney/getList', method: 'GET', data: { type } })
  if (!succeeded(answer)) throw answer
  return answer.data.map(({ days: id, intro: text, money: price }) => ({ id, text, price }))
}
