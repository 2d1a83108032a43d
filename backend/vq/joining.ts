import { Refusal, Reply, type Paths } from '../shared/area'
import { checkCode, sendCode } from '../shared/codes'
import { notify } from '../shared/notices'
import { reviews } from '../shared/reviews'

const MOBILE = /^1[3-9]\d{9}$/

interface Application {
  name: string
  phone: string
  city: string
  cityCode: string
  type: '代理商' | '合伙人'
}

/** People who want to work with the platform: agents of a city and partners who spread the brand. */
export function joining({ on }: Paths) {
  const applications = reviews<Application>('joining', ({ personId, record }) =>
    notify(personId, 'vq', '合作申请', `您的${record.city}${record.type}申请已通过初审，工作人员会尽快与您联系。`),
  )

  on('member/smsSend', ({ data, device }) => {
    if (!MOBILE.test(data.phone)) return { code: 500, msg: '请输入正确的手机号码' }
    sendCode(device, data.phone, 'joining')
    return { code: 0, msg: '验证码已发送' }
  })
  on('joinInfo/saveJoinInfo', ({ me, data }) => {
    const { name, phone, code, city, cityCode } = data
    if (!String(name ?? '').trim() || !MOBILE.test(phone) || !city) throw new Refusal('请填写完整的申请信息')
    checkCode(phone, 'joining', code)
    const type = data.type === '代理商' ? '代理商' : '合伙人'
    applications.file(me.id, { name: String(name).slice(0, 7), phone, city, cityCode, type })
    return new Reply('提交成功，我们会尽快联系您')
  })
}
