import { randomInt } from 'node:crypto'
import { sms } from '../phone'
import { Refusal } from './area'
import { keptFor } from './kept-for'
import { mayTry, tried } from './secrets'

/** What a code was sent for; it opens nothing else. */
export const PURPOSES = {
  1: '注册',
  6: '验证身份',
  8: '登录',
  15: '重置青少年模式密码',
  joining: '合作申请',
} as const
type Purpose = keyof typeof PURPOSES

/** A mobile phone's number, as it is written everywhere. */
export function mobileNumber(given: unknown): string {
  const number = String(given)
  if (!/^1[3-9]\d{9}$/.test(number)) throw new Refusal('请输入正确的手机号')
  return number
}

const sent = keptFor<string>(5 * 60_000)
const key = (phone: string, purpose: Purpose) => `${phone}:${purpose}`

export function sendCode(device: string, phone: string, purpose: Purpose) {
  const code = String(randomInt(1000, 10000))
  sent.set(key(phone, purpose), code)
  sms(device, `您的验证码是${code}，用于${PURPOSES[purpose]}，5分钟内有效。请勿告诉他人。`)
}

/** Refuses a wrong, old or too often guessed code. A code that is used up opens nothing more. */
export function checkCode(phone: string, purpose: Purpose, code: unknown, { keep = false } = {}) {
  const what = 'code:' + key(phone, purpose)
  if (!mayTry(what)) throw new Refusal('验证码错误次数过多，请稍后再试')
  if (!tried(what, sent.get(key(phone, purpose)) === String(code))) throw new Refusal('验证码错误或已过期')
  if (!keep) sent.delete(key(phone, purpose))
}
