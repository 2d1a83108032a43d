/*
 * Signs people in, sends verification codes, registers accounts, resets forgotten passwords, and
 * logs out or deletes accounts. A login finds the person first, lets one entry of the method table
 * check them, and then opens a session or continues an existing one; the cookie, the known phone
 * and push messages follow from that session's token. Registration and password reset give no
 * token, so the user has to log in afterwards. A code is sent and checked with the same device,
 * phone number and purpose number.
 */
import type { LoginAnswer } from 'contract/vj/session'
import { isNumberConfirmed } from '../phone'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { checkCode, validMobileNumber, PURPOSES, sendCode } from '../shared/person/codes'
import { rememberPhone, attemptKey } from '../shared/person/known-phones'
import { checkAccountDeletion } from '../shared/person/account-deletion'
import { reportPresence } from '../shared/talk/notices'
import { removePapers } from '../shared/request/papers'
import type { Client } from '../shared/request/device'
import { addPerson, findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { saltedHash } from '../shared/request/hashes'
import { requireSecret } from '../shared/person/secrets'
import {
  closeSession,
  closeSessions,
  ensureSessionCookie,
  openSession,
  personByToken,
} from '../shared/request/sessions'
import { disconnect } from '../shared/request/sockets'
import { removeAllOf } from '../shared/store'

const { publicRoute, route } = area('vj')

/** By login method: checks the user's identity, or returns the token of an existing session to continue. */
const loginMethods: Record<string, (person: Person, data: Data, caller: Client) => string | void> = {
  mima(person, { password }, caller) {
    if (!password) throw new Refusal('请输入密码')
    // Accounts are registered without a password, so this case is normal and points the user to
    // the code login.
    if (!person.passwordHash) throw new Refusal('尚未设置登录密码，请用验证码登录')
    requireSecret(person, password, person.passwordHash, '手机号或密码错误', attemptKey(person.id, caller))
  },
  // `phone` comes from the person that was found, not from the request. Purpose 8 has to be the
  // one that `smsSend` was called with.
  yanzhengma({ phone }, { codepass }, { device }) {
    if (!codepass) throw new Refusal('请输入验证码')
    checkCode(device, phone, 8, codepass)
  },
  yijiandenglu(person, { access_token, openid }) {
    if (!isNumberConfirmed(person.phone, access_token, openid)) throw new Refusal('运营商未能确认本机号码')
  },
  // Hands back the token from the request, so the login route skips `openSession`. The other
  // methods return nothing and so lead to a new session.
  qiehuanzhanghao: (_, { access_token }) => access_token,
}

function loginResponse(person: Person, token: string) {
  const { id, header, nickname, phone } = person
  const map: LoginAnswer['map'] = {
    frsUserId: userIdIn('frs', id),
    lnqUserId: userIdIn('lnq', id),
    pmzUserId: userIdIn('pmz', id),
    xwUserId: userIdIn('kvr', id),
    vqappUserId: userIdIn('vq', id),
    user: { id, header, nickname, username: phone, phone },
  }
  return new Reply('登录成功', token, map)
}

publicRoute('POST login', ({ data, device, ipAddress, context }) => {
  const method = String(data.type)
  // Without `hasOwn`, a type such as "toString" would find an inherited function and be run as a
  // login method.
  const authenticate = Object.hasOwn(loginMethods, method) ? loginMethods[method] : undefined
  // A saved account is identified by its session: its saved phone number may belong to someone else now.
  const isSaved = method === 'qiehuanzhanghao'
  const person = isSaved ? personByToken(String(data.access_token)) : people.first({ phone: String(data.username) })
  if (isSaved && !person) throw new Refusal('登录已失效，请重新登录该账号')
  // An unknown number gets the same text as a wrong password in `mima`, so the two read alike.
  if (!authenticate || !person) throw new Refusal(data.type === 'mima' ? '手机号或密码错误' : '该手机号尚未注册')
  // A failed check throws, so no session is opened and none of the steps below run.
  const token = authenticate(person, data, { device, ipAddress }) || openSession(person.id)
  // Private files and sockets use the cookie, so it has to belong to the new user.
  ensureSessionCookie(token, context)
  rememberPhone(person.id, device)
  // Register the phone for push messages.
  reportPresence(person.id, token, { cid: device })
  return loginResponse(person, token)
})

publicRoute('POST smsSend', ({ data, device, ipAddress }) => {
  const phone = validMobileNumber(data.phone)
  const purpose = Number(data.type) as keyof typeof PURPOSES
  // A missing or non-numeric type becomes `NaN`, which is not a key of `PURPOSES`, and is refused
  // here.
  if (!(purpose in PURPOSES)) throw new Refusal('不支持的验证码类型')
  const owner = people.first({ phone })
  // Purpose 1 is registration and needs a free number. The other purposes act on an existing
  // account and need an owner.
  if (purpose === 1 && owner) throw new Refusal('该手机号已注册，请直接登录')
  if (purpose !== 1 && !owner) throw new Refusal('该手机号尚未注册')
  sendCode({ device, ipAddress }, phone, purpose)
  return new Reply('验证码已发送')
})

publicRoute('POST registerEnter/add', ({ data, device }) => {
  const { username, codepass, referralId } = (data.param ?? {}) as Data
  const phone = validMobileNumber(username)
  // Looked up again although `smsSend` did so too, because the number may have been registered
  // since the code was sent.
  if (people.first({ phone })) throw new Refusal('该手机号已注册，请直接登录')
  checkCode(device, phone, 1, codepass)
  // If the referrer isn't found, `invitedBy` stays undefined and the registration still succeeds.
  addPerson({ phone, invitedBy: findPerson(referralId)?.id })
  return new Reply('注册成功')
})

publicRoute('POST member/forgotPassword', ({ data, device }) => {
  const { phone, password, confirmPassword, codepass } = data as Data
  // Comes before the code check, so a mistyped confirmation is refused without `checkCode` being
  // called.
  checkNewPassword(password, confirmPassword)
  const person = people.first({ phone: String(phone) })
  if (!person) throw new Refusal('该手机号尚未注册')
  checkCode(device, person.phone, 6, codepass)
  // No token is passed, so no session is spared and every device has to log in again.
  changePassword(person, password)
  return new Reply('密码已重置，请登录')
})

/** Logs the user out. With `cancel` 1, deletes the account instead, and its phone number can register again. */
route('POST logout', ({ me, token, data }) => {
  // Has to come before the removals below, so that a refusal thrown there leaves the account
  // whole.
  if (Number(data.cancel) === 1) checkAccountDeletion(me)
  if (Number(data.cancel) !== 1) {
    closeSession(token)
    disconnect(me.id)
    return new Reply('已退出登录')
  }
  removePapers(me.id)
  people.remove({ id: me.id })
  removeAllOf(me.id)
  disconnect(me.id)
  return new Reply('账号已注销')
})

/** Changes the password and ends all sessions except the one with this token. */
export function changePassword({ id }: Person, password: string, token?: string) {
  people.change(id, { passwordHash: saltedHash(password) })
  // Without a token there is no exception, and all of the person's sessions end.
  closeSessions(id, token)
  disconnect(id)
}
/**
 * Lengths of 6 and 32 are both allowed. Parameters are `unknown` because they come straight from
 * requests; the strict comparison also refuses a confirmation that isn't a string.
 */
export function checkNewPassword(password: unknown, confirmation: unknown) {
  if (typeof password !== 'string' || password.length < 6 || password.length > 32)
    throw new Refusal('密码长度为6到32位')
  if (password !== confirmation) throw new Refusal('密码不一致')
}
