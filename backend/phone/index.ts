import { createHash } from 'node:crypto'
import type { Hono } from 'hono'
import { readData } from '../shared/request/body'
import type { WechatUser } from '../shared/request/people'
import { deviceFromCookies } from '../shared/request/device'
import { appStore } from './app-store'
import { notifications } from './inbox'
import { mapService } from './map-service'
import { payments } from './payments'
import { oneTimeCodes } from './tickets'

/** Simulated services for phones: text and push messages, payments, carrier login, WeChat accounts, and maps. */
export { onPaid, createPayment, refundPayment } from './payments'
export { redeemReceipt } from './app-store'
export {
  changePushes,
  convertSubjects,
  linkPhone,
  sendNews,
  sendPush,
  sendSms,
  withdrawPushes,
  type PushMessage,
} from './inbox'

const carrierTokens = oneTimeCodes<string>()
/** Returns whether the carrier's proof belongs to this phone number. Each proof is valid once. */
export const isNumberConfirmed = (phone: string, access_token: string, openid: string) =>
  openid === `sim-${phone}` && carrierTokens.redeem(access_token) === phone

const wechatCodes = oneTimeCodes<WechatUser>()
/** Returns the WeChat user for an authorisation code. Each code is valid once. */
export const wechatUser = (code: string) => wechatCodes.redeem(code)

/** Returns a device's simulated WeChat account, which is always the same. */
function wechatAccount(device: string): WechatUser {
  const mark = createHash('sha256').update(device).digest('hex')
  const face = String(17 + (parseInt(mark.slice(0, 4), 16) % 44)).padStart(2, '0')
  return {
    openid: 'o' + mark.slice(0, 27),
    unionid: 'u' + mark.slice(27, 54),
    nickname: '微信用户' + mark.slice(0, 4),
    picture: `/seed/faces/${face}.jpg`,
  }
}

/** Phone numbers of the simulated SIM cards. They belong to test users. */
const SIMS = ['13800000001', '13800000002', '13800000016']

export function phone(app: Hono) {
  notifications(app)
  payments(app)
  appStore(app)
  mapService(app)

  app.get('/phone/carrier', (context) => context.json({ numbers: SIMS }))
  app.post('/phone/carrier', async (context) => {
    const { number } = await readData(context)
    if (!SIMS.includes(number)) return context.json({}, 404)
    return context.json({ username: number, access_token: carrierTokens.issue(number), openid: `sim-${number}` })
  })
  app.post('/phone/wechat', (context) => {
    const device = deviceFromCookies(context.req.header('cookie'))
    return device ? context.json({ code: wechatCodes.issue(wechatAccount(device)) }) : context.json({}, 400)
  })
}
