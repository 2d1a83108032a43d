import { translateText } from '@/common/translator'
import { confirm } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { openSheet } from '@/platform/sheets'
import PayPassword from './PayPassword.vue'

interface Options {
  /** Whether the user has a pay password. If not, they can set one. */
  isSet?: boolean
  /** In yuan. */
  amount?: string | number
  title?: string
}

/** Returns the pay password that the user enters, or null if the user cancels or has none. */
export async function askPayPassword({ isSet = true, title = '请输入支付密码', amount }: Options = {}): Promise<
  string | null
> {
  if (isSet)
    return openSheet<string | null>(PayPassword, { title: translateText(title), amount }, { dismissValue: null })
  const isConfirmed = await confirm({ text: '请设置支付密码', confirmText: '去设置' })
  if (isConfirmed) await navigateTo('/pages/seting/anquan/payPwd/Paypassword')
  return null
}
