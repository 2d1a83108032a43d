import type { Member } from 'contract/vq/member'
import { succeeded, toastError } from '@/common/responses'
import { confirm } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import type { Body } from '@/utils/client'
import { requset } from '@/utils/requset'
import { askPayPassword } from './askPayPassword'

/**
 * Asks for the pay password to pay from the balance of the services mini-app. Returns null if that isn't possible or
 * the user cancels.
 */
export async function askBalancePassword(amount: string | number): Promise<string | null> {
  const response = await requset({ url: 'member/selectMember' }).catch((refusal: Partial<Body<Member>>) => refusal)
  if (!succeeded(response as Body) || !response.data) return (toastError(response), null)
  const { zhifupassword, money } = response.data
  if (Number(money) < Number(amount)) {
    if (await confirm({ text: '余额不足！', confirmText: '去充值' })) await navigateTo('/pages-vq/user/chongzhi')
    return null
  }
  return askPayPassword({ isSet: Boolean(zhifupassword), amount })
}
