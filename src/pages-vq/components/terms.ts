import { dataOf } from '@/common/responses'
import type { Term } from '@/components/pay/term-choice.vue'
import { requset } from '@/utils/requset'

/** Loads periods that can be bought. Their id is the number of days. */
export async function termsOf(type: 2 | 3 | 4 | 5): Promise<Term[]> {
  const response = await requset({ url: 'companyTimeLimitMoney/getList', method: 'GET', data: { type } })
  return (dataOf(response) ?? []).map(({ days: id, intro: text, money: price }) => ({ id, text, price }))
}
