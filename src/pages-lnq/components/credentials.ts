/*
 * Checks phone numbers and new passwords, and requests SMS codes. `sendDatingCode` shows its own
 * messages and returns a boolean, whereas `passwordError` shows nothing and leaves the returned
 * text to its caller.
 */
import { toastError } from '@/common/responses'
import { PHONE } from '@/components/form/rows'
import { toast } from '@/platform/dialogs'
import { openInbox } from '@/platform/inbox'
import { sendVerifyCode } from '@/utils/api-lnq'

/** Returns whether the SMS code was sent. */
export async function sendDatingCode(phone: string): Promise<boolean> {
  if (!PHONE.test(phone)) {
    toast(phone ? '请输入正确的手机号' : '请输入手机号')
    return false
  }
  openInbox()
  try {
    await sendVerifyCode(phone)
    toast('验证码已发送', { icon: 'success' })
    return true
  } catch (error) {
    toastError(error)
    return false
  }
}

/**
 * The number of matching patterns is what counts: `abcd1234` matches two and passes, `abcdefgh`
 * matches one and is refused.
 */
const CHARACTER_KINDS = [/[a-zA-Z]/, /\d/, /[!-/:-@[-_{|}]/]
export const PASSWORD_RULE = '8-20位密码，至少包括英文字母、数字、特殊符号中的2种'
/** Returns why a new password can't be used, or `undefined`. */
export function passwordError(password: string, repeated: string, name = '新密码'): string | undefined {
  if (!password) return `请输入${name}`
  const isStrong = password.length >= 8 && password.length <= 20
  if (!isStrong || CHARACTER_KINDS.filter((kind) => kind.test(password)).length < 2) return '密码格式不符合要求'
  // Checked after the format, so a malformed password is reported before a missing repetition.
  if (!repeated) return `请再次输入${name}`
  return password === repeated ? undefined : '两次输入的密码不一致'
}
