import type { Children } from 'contract'
import { toast } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** The accounts for withdrawals. */
export const [TO_WECHAT, TO_ALIPAY, TO_CARD] = [1, 2, 3] as const

/**
 * Loads the limits for withdrawals in yuan, and whether Alipay payments are automatic. If that fails, only the backend
 * checks the amount.
 */
export async function loadTerms() {
  const asked = request(pmzApi.interesthopy, { dictName: 'pmzBuyerWithdrawal' }, 'GET', { quiet: true })
  const entries = (await asked.catch(() => undefined))?.data ?? []
  const [automatic, , , least, most] = entries.map(({ dictDescribe }) => dictDescribe)
  return { isAutomatic: automatic === 'true', least: Number(least) || 0, most: Number(most) || Infinity }
}
type Terms = Awaited<ReturnType<typeof loadTerms>>

/** Checks an amount and shows an error if it can't be withdrawn. */
export function fits(money: number, { least, most }: Terms): boolean {
  if (money <= 0) toast('请输入提现金额')
  else if (money < least) toast(`提现金额不能小于${least}元`)
  else if (money > most) toast(`提现金额不能大于${most}元`)
  else return true
  return false
}

/**
 * Sends a withdrawal. Also throws if the pay password was wrong, which the backend reports in a successful response.
 */
export async function apply(form: Children['POST /pmzBuyerWithdrawal/save']['request']) {
  const response = await request(pmzApi.alipayWithdrawal, form, 'POST')
  if (String(response.data?.code) !== '91004') return response
  throw { code: 500, message: response.data.msg || '提现密码错误' }
}
