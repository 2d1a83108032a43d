import type { Children } from 'contract'
import { toast } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import { refusalInData } from '@/utils/payment-attempts'
import { request } from '@/utils/request-pmz'

/** The backend's codes for where a withdrawal is paid. */
export const [TO_WECHAT, TO_ALIPAY, TO_CARD] = [1, 2, 3] as const

/** `min` and `max` are in yuan. `isAutomatic` means that withdrawals to Alipay are paid out immediately. */
export async function loadLimits() {
  const pending = request(pmzApi.interesthopy, { dictName: 'pmzBuyerWithdrawal' }, 'GET', { quiet: true })
  const entries = (await pending.catch(() => undefined))?.data ?? []
  const [automatic, , , min, max] = entries.map(({ dictDescribe }) => dictDescribe)
  return { isAutomatic: automatic === 'true', min: Number(min) || 0, max: Number(max) || Infinity }
}
type Limits = Awaited<ReturnType<typeof loadLimits>>

/** Returns whether an amount can be withdrawn. If not, shows the reason. */
export function checkAmount(money: number, { min, max }: Limits): boolean {
  if (money <= 0) toast('请输入提现金额')
  else if (money < min) toast(`提现金额不能小于${min}元`)
  else if (money > max) toast(`提现金额不能大于${max}元`)
  else return true
  return false
}

const WRONG_PASSWORD = '91004'
/** Throws if the withdrawal was refused, as the backend reports that as a success. */
export async function submitWithdrawal(form: Children['POST /pmzBuyerWithdrawal/save']['request']) {
  const response = await request(pmzApi.alipayWithdrawal, form, 'POST')
  const refusal = refusalInData(response)
  if (!refusal) return response
  if (String(refusal.code) === WRONG_PASSWORD) refusal.msg ||= '提现密码错误'
  throw refusal
}
