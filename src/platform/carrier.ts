import { actionSheet } from './dialogs'
import { request } from './network'

/** The number of this phone with the carrier's proof for it. */
export interface CarrierProof {
  username: string
  access_token: string
  openid: string
}
const ADDRESS = '/phone/carrier'

/** Whether the carrier can confirm the number in this phone. */
export const canLogInByTap = () =>
  request({ url: ADDRESS }).then(
    ({ statusCode }) => statusCode === 200,
    () => false,
  )

/** The carrier's own page: the user lets it confirm the number, or goes back. Stands in for a real SIM card. */
export async function oneTapLogin(): Promise<CarrierProof | undefined> {
  const sims = await request<{ numbers: string[] }>({ url: ADDRESS })
  const items = sims.data.numbers.map((number) => `${number.slice(0, 3)}****${number.slice(-4)} 本机号码一键登录`)
  const note = '登录即同意《用户服务协议》并使用本机号码登录\n模拟运营商认证，请选择本机号码'
  const choice = await actionSheet([...items, '使用其他手机号登录'], { title: '一键登录', note })
  const number = sims.data.numbers[choice]
  if (!number) return undefined
  const proof = await request<CarrierProof>({ url: ADDRESS, method: 'POST', data: { number } })
  return proof.statusCode === 200 ? proof.data : undefined
}
