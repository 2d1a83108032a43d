import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { addressOf, nearestCity, placeOf } from '../shared/regions'
import { socket, type Line } from '../shared/sockets'

/** What the phones' network does for the backends: text messages, push, payments, and proofs of a number. */
const phones = new Map<string, Line>()
const TEN_MINUTES = 10 * 60_000
/** Things that are good for one use within ten minutes. */
const tickets = new Map<string, { value: unknown; until: number }>()

function issue(value: unknown): string {
  const ticket = randomBytes(16).toString('hex')
  tickets.set(ticket, { value, until: Date.now() + TEN_MINUTES })
  return ticket
}
function peek<T>(ticket: string): T | undefined {
  const found = tickets.get(ticket)
  if (found && found.until < Date.now()) tickets.delete(ticket)
  return tickets.get(ticket)?.value as T | undefined
}
function redeem<T>(ticket: string): T | undefined {
  const value = peek<T>(ticket)
  tickets.delete(ticket)
  return value
}

export const sms = (device: string, text: string) =>
  phones.get(device)?.send({ kind: 'sms', text: `【Novaru】${text}` })
export const pushTo = (device: string, title: string, text: string, payload: object) =>
  phones.get(device)?.send({ kind: 'push', title, text, payload })

interface Bill {
  subject: string
  cents: number
  /** Called once, when the money has come. */
  settle(provider: string): void
}
/** The order text that the platform's payment takes. */
export const requestMoney = (bill: Bill) => issue(bill)

/** Whether the carrier gave this pair for this number; it answers once. */
export const confirmNumber = (phone: string, access_token: string, openid: string) =>
  openid === `sim-${phone}` && redeem<string>(access_token) === phone

export const wechatUser = (code: string) => redeem<{ openid: string; nickname: string }>(code)

const SIMS = ['13800000001', '13800000002', '13800000016']

export function phone(app: Hono) {
  socket(
    '/phone/inbox',
    (line) => {
      phones.set(line.device, line)
      return { closed: () => phones.get(line.device) === line && phones.delete(line.device) }
    },
    { guest: true },
  )

  app.get('/phone/pay', (context) => {
    const bill = peek<Bill>(context.req.query('order') ?? '')
    return bill ? context.json({ subject: bill.subject, cents: bill.cents }) : context.json({}, 404)
  })
  app.post('/phone/pay', async (context) => {
    const { order, provider } = await context.req.json()
    const bill = redeem<Bill>(String(order))
    if (!bill) return context.json({}, 404)
    bill.settle(provider)
    return context.json({})
  })

  app.get('/phone/carrier', (context) => context.json({ numbers: SIMS }))
  app.post('/phone/carrier', async (context) => {
    const { number } = await context.req.json()
    if (!SIMS.includes(number)) return context.json({}, 404)
    return context.json({ username: number, access_token: issue(number), openid: `sim-${number}` })
  })
  app.post('/phone/wechat', (context) =>
    context.json({ code: issue({ openid: randomBytes(8).toString('hex'), nickname: '微信用户' }) }),
  )

  app.get('/phone/map/v3/geocode/geo', (context) => {
    const place = placeOf(context.req.query('address') ?? '')
    return context.json({ status: '1', geocodes: place ? [place] : [] })
  })
  app.get('/phone/map/v3/geocode/regeo', (context) => {
    const [longitude, latitude] = (context.req.query('location') ?? '').split(',').map(Number)
    return context.json({ status: '1', regeocode: addressOf(nearestCity({ latitude, longitude })) })
  })
}
