import { randomInt } from 'node:crypto'
import { sendSms } from '../../phone'
import { Refusal } from '../request/area'
import type { Client } from '../request/device'
import { afterCommit } from '../store'
import { countedFor, expiringMap } from '../store/expiring-map'
import { attemptKey } from './known-phones'
import { people } from '../request/people'

/** Purposes of SMS codes. A code is only valid for its own purpose. */
export const PURPOSES = {
  1: '注册',
  6: '验证身份',
  8: '登录',
  15: '重置青少年模式密码',
  joining: '合作申请',
  dating: '绑定手机号或重置密码',
} as const
type Purpose = keyof typeof PURPOSES

/** Returns the phone number. Throws a refusal if it isn't a mobile number. */
export function validMobileNumber(given: unknown): string {
  const number = String(given)
  if (!/^1[3-9]\d{9}$/.test(number)) throw new Refusal('请输入正确的手机号')
  return number
}

const MAX_WRONG_ATTEMPTS = 5
const MAX_PER_DAY = 10
/** Maximum number of SMS codes per day for one IP address, which a whole office may share. */
const MAX_PER_ADDRESS = 100
const DAY = 24 * 3600_000

const sentCodes = expiringMap<{ code: string; wrongAttempts: number }>(5 * 60_000)
/** Codes sent in the last 55 seconds, which can't be requested again yet. */
const recentlySent = expiringMap<true>(55_000)
const sentToday = countedFor(DAY)

/** A code only works on the device that has requested it. So other devices can't use, replace or block it. */
const key = (device: string, phone: string, purpose: Purpose) => `${device} ${phone} ${purpose}`

export function sendCode({ device, ipAddress }: Client, phone: string, purpose: Purpose) {
  if (recentlySent.get(key(device, phone, purpose))) throw new Refusal('验证码已发送，请稍后再试')
  const sender = `${phone} ${attemptKey(people.first({ phone })?.id, { device, ipAddress })}`
  if (sentToday.of(sender) >= MAX_PER_DAY || sentToday.of(ipAddress) >= MAX_PER_ADDRESS)
    throw new Refusal('今天获取验证码次数过多，请明天再试')
  if (sentCodes.isFull()) throw new Refusal('获取验证码的人数过多，请稍后再试')
  recentlySent.set(key(device, phone, purpose), true)
  sentToday.add(sender)
  sentToday.add(ipAddress)

  const code = String(randomInt(1000, 10000))
  sentCodes.set(key(device, phone, purpose), { code, wrongAttempts: 0 })
  sendSms(device, `您的验证码是${code}，用于${PURPOSES[purpose]}，5分钟内有效。请勿告诉他人。`)
}

/**
 * Throws a refusal if the code is wrong, expired or was entered wrongly too often. A code can only be used once, unless
 * `keep` is set.
 */
export function checkCode(device: string, phone: string, purpose: Purpose, code: unknown, { keep = false } = {}) {
  const known = sentCodes.get(key(device, phone, purpose))
  if (known && known.wrongAttempts >= MAX_WRONG_ATTEMPTS) throw new Refusal('验证码错误次数过多，请重新获取')
  if (known?.code !== String(code)) {
    if (known) known.wrongAttempts++
    throw new Refusal('验证码错误或已过期')
  }
  // If the request fails, the code stays valid.
  if (!keep) afterCommit(() => sentCodes.delete(key(device, phone, purpose)))
}
