/*
 * Returns, for a given purpose, a function that requests a code for a phone number, reports the
 * outcome in a toast and resolves to whether the request succeeded.
 */
import { toast } from '@/platform/dialogs'
import { openInbox } from '@/platform/inbox'
import { requsetVj } from '@/utils/requset'
import { succeeded, toastError } from './responses'

export type CodePurpose = 'register' | 'reset' | 'login' | 'teen'
const types = { register: 1, reset: 6, login: 8, teen: '15' } as const

export const sendCode = (purpose: CodePurpose) => async (phone: string) => {
  if (!phone) {
    toast('请输入手机号')
    return false
  }
  openInbox()
  // A rejected request becomes undefined, so it is reported like a refused one.
  const response = await requsetVj({ url: 'smsSend', data: { phone, type: types[purpose] } }).catch(() => undefined)
  if (!succeeded(response)) toastError(response)
  else toast(response!.message || '验证码已发送')
  return succeeded(response)
}
