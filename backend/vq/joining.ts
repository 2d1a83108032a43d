/*
 * Stores applications for a partnership once the phone number is confirmed. `smsSend` sends a code
 * for the purpose 'joining', and `saveJoinInfo` checks it with the same purpose, device and number
 * before it submits. When the review ends, a notice repeats the city and type of the application.
 */
import type { Services, StoredFields } from 'contract'
import { area, Refusal, Reply } from '../shared/request/area'
import { validTexts } from '../shared/request/validation'
import { checkCode, validMobileNumber, sendCode } from '../shared/person/codes'
import { notify } from '../shared/talk/notices'
import { reviews } from '../shared/time/reviews'

const { route } = area('vq')

interface Application {
  name: string
  phone: string
  city: string
  cityCode: string
  type: '代理商' | '合伙人'
}

const applications = reviews<Application>('joining', ({ personId, record }) =>
  notify(
    personId,
    'vq',
    '合作申请',
    `您的${record.city}${record.type}申请已保存。这里没有工作人员，不会有人与您联系。`,
  ),
)

route('GET member/smsSend', ({ data, device, ipAddress }) => {
  sendCode({ device, ipAddress }, validMobileNumber(data.phone), 'joining')
  return { code: 0, msg: '验证码已发送' }
})
route('POST joinInfo/saveJoinInfo', ({ me, data, device }) => {
  const { name, city, cityCode } = validTexts(data, { name: 7, city: 20, cityCode: 6 })
  const phone = validMobileNumber(data.phone)
  if (!name || !city) throw new Refusal('请填写完整的申请信息')
  // Comes after the check of name and city, so an incomplete form is refused before the code is
  // looked at.
  checkCode(device, phone, 'joining', data.code)
  // Every other value, even a missing one, becomes 合伙人.
  const type = data.type === '代理商' ? '代理商' : '合伙人'
  applications.submit(me.id, { name, phone, city, cityCode, type } satisfies StoredFields<
    Services['POST joinInfo/saveJoinInfo'],
    'code'
  >)
  return new Reply('申请已保存，但这里没有工作人员与您联系')
})
