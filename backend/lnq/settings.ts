/*
 * Handles the account settings: phone number, password and the bound WeChat account. Codes are
 * sent by `sys/code` for one device and the purpose 'dating', and `bindTel` and `forgetPassword`
 * check them with the same two values. The three password routes differ in the proof they ask for
 * (no password yet, the old one, or a code) and all end in `changePassword`.
 */
import { wechatUser } from '../phone'
import { checkCode, validMobileNumber, sendCode } from '../shared/person/codes'
import { changePhone } from '../shared/person/phone-numbers'
import { requireSecret } from '../shared/person/secrets'
import { area, Refusal } from '../shared/request/area'
import { people } from '../shared/request/people'
import { changePassword } from '../vj/login'
import { hideChanged } from './consent'
import { addToOwnProfile } from './user'

const { route } = area('lnq')

// `unionid` tells the app whether WeChat is bound, without passing on an id.
addToOwnProfile(({ wechat }) => ({
  unionid: wechat ? 'bound' : '',
  wxNickname: wechat?.nickname ?? '',
  wxHeadimgurl: wechat?.picture ?? '',
}))

route('POST sys/code/:tel', ({ context, device, ipAddress }) => {
  sendCode({ device, ipAddress }, validMobileNumber(context.req.param('tel')), 'dating')
})
/** Changes the phone number with which the user logs in to all mini-apps. */
route('POST user/bindTel', ({ me, data, device }) => {
  const phone = validMobileNumber(data.tel)
  checkCode(device, phone, 'dating', data.code)
  const owner = people.first({ phone })
  if (owner && owner.id !== me.id) throw new Refusal('该手机号已被其他账号绑定')
  // Binding the current number again succeeds without changing or hiding anything.
  if (phone === me.phone) return
  hideChanged(me.id, 'phone')
  changePhone(me, phone)
})

function validPassword(value: unknown): string {
  const password = String(value)
  // Counts letters, digits and punctuation as one kind each; backtick, tilde and spaces count as
  // none. `abcdefgh` has one kind and is refused, `abcdefg1` has two and passes. A missing value
  // becomes the text `undefined`, which is all letters and is refused, too.
  const kinds = [/[a-zA-Z]/, /\d/, /[!-/:-@[-_{|}]/].filter((kind) => kind.test(password)).length
  if (password.length < 8 || password.length > 20 || kinds < 2) throw new Refusal('密码格式不符合要求')
  return password
}
route('POST user/setPassword', ({ me, data, token }) => {
  if (me.passwordHash) throw new Refusal('已设置过登录密码，请使用旧密码修改')
  changePassword(me, validPassword(data.password), token)
})
route('POST user/updatePassword', ({ me, data, token }) => {
  const password = validPassword(data.newPassword)
  requireSecret(me, data.oldPassword, me.passwordHash, '旧密码错误')
  changePassword(me, password, token)
})
route('POST sys/forgetPassword', ({ me, data, token, device }) => {
  const password = validPassword(data.password)
  if (validMobileNumber(data.tel) !== me.phone) throw new Refusal('请使用当前账号绑定的手机号')
  checkCode(device, me.phone, 'dating', data.code)
  changePassword(me, password, token)
})

route('POST user/bindWeChat', ({ me, data }) => {
  const wechat = wechatUser(String(data.code))
  if (!wechat) throw new Refusal('微信授权已失效，请重试')
  people.change(me.id, { wechat })
})
route('POST user/unbindWeChat', ({ me }) => {
  people.change(me.id, { wechat: undefined })
})
