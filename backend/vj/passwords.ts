/*
 * Sets and changes three separate secrets of a logged-in user: the login password, the payment
 * password and the youth mode password. Each is stored as a salted hash in its own field of the
 * person. A change is proved by the old secret or by a code sent to the user's own number. Login
 * passwords go through `changePassword`, which also ends other sessions; the other two leave
 * sessions alone.
 */
import { area, Refusal, Reply } from '../shared/request/area'
import { checkCode } from '../shared/person/codes'
import { people } from '../shared/request/people'
import { saltedHash } from '../shared/request/hashes'
import { requireSecret } from '../shared/person/secrets'
import { changePassword, checkNewPassword } from './login'

const { route } = area('vj')

const validSixDigits = (digits: unknown) => {
  // Digits have to arrive as a string, so that leading zeros survive: "012345" is valid, the
  // number 12345 is not.
  if (typeof digits !== 'string' || !/^\d{6}$/.test(digits)) throw new Refusal('密码必须是6位数字')
  return digits
}
route('POST forgotCodepass', ({ me, data, device }) => {
  // `keep` leaves the code usable, because `forgotPasswordNO` checks it again with the same
  // purpose 6 when the new password arrives.
  checkCode(device, me.phone, 6, data.codepass, { keep: true })
  return new Reply('验证成功')
})

route('POST setPassword', ({ me, token, data }) => {
  // This route asks for no proof, so it may only set a first password.
  if (me.passwordHash) throw new Refusal('已设置过登录密码，请先验证原密码')
  checkNewPassword(data.newPassword, data.confirmNewPassword)
  // Passing the token keeps the user logged in here while their other sessions end.
  changePassword(me, String(data.newPassword), token)
  return new Reply('设置成功')
})
route('POST forgotPasswordNO', ({ me, token, data, device }) => {
  checkNewPassword(data.newPassword, data.confirmNewPassword)
  checkCode(device, me.phone, 6, data.codepass)
  changePassword(me, String(data.newPassword), token)
  return new Reply('修改成功')
})
route('POST updateConfirmNewPassword', ({ me, token, data }) => {
  checkNewPassword(data.newPassword, data.confirmNewPassword)
  requireSecret(me, data.password, me.passwordHash, '原密码错误')
  changePassword(me, String(data.newPassword), token)
  return new Reply('修改成功')
})

route('POST setPayPassword', ({ me, data, device }) => {
  const digits = validSixDigits(data.password)
  if (digits !== data.confirmPassword) throw new Refusal('密码不一致')
  // The first payment password needs no code; replacing one does.
  if (me.payHash) checkCode(device, me.phone, 6, data.codepass)
  people.change(me.id, { payHash: saltedHash(digits) })
  return new Reply('设置成功')
})
route('POST updateConfirmNewZhiFuPassword', ({ me, data }) => {
  const digits = validSixDigits(data.newPassword)
  if (digits !== data.confirmNewPassword) throw new Refusal('密码不一致')
  requireSecret(me, data.password, me.payHash, '原密码错误')
  people.change(me.id, { payHash: saltedHash(digits) })
  return new Reply('修改成功')
})

/** Youth mode: `type` 1 turns it on with a new password, 2 with the existing one, 3 turns it off. */
route('POST teen', ({ me, data }) => {
  const type = Number(data.type)
  if (type === 1 && me.teenHash) throw new Refusal('已设置过密码')
  if (type !== 1 && !me.teenHash) throw new Refusal('请先设置密码')
  if (type === 3) requireSecret(me, data.password, me.teenHash, '密码错误')
  // The hash is written only for type 1, since spreading `false` adds nothing. Turning the mode
  // off therefore keeps the password, and type 2 can use it again. Invalid digits throw before
  // anything is stored.
  people.change(me.id, {
    teenMode: type === 3 ? 0 : 1,
    ...(type === 1 && { teenHash: saltedHash(validSixDigits(data.password)) }),
  })
  return new Reply(type === 3 ? '青少年模式已关闭' : '青少年模式已开启')
})
route('POST teen/forgot', ({ me, data, device }) => {
  const digits = validSixDigits(data.password)
  checkCode(device, me.phone, 15, data.code)
  // `teenMode` isn't touched, so a reset doesn't switch the mode on or off.
  people.change(me.id, { teenHash: saltedHash(digits) })
  return new Reply('密码重置成功')
})
