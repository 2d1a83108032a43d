import { area, Refusal, Reply } from '../shared/request/area'
import { userIdIn, type Person } from '../shared/request/people'
import { between, table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { datingProfiles, profileOf, requireNormal, toMeet } from './profiles'

const { route } = area('lnq')

interface Ball extends Row {
  /** Id of the woman who threw it. */
  personId: string
  day: string
  /** Id of the man who caught it, or empty. */
  caughtBy: string
}
export const balls = table<Ball>('dating_balls', 'personId', 'caughtBy')
/** A day on which a user tried to catch a ball. */
interface Reach extends Row {
  personId: string
  day: string
}
const reaches = table<Reach>('dating_ball_reaches', 'personId')

const [MAN, WOMAN] = [1, 2]
/** How long after the throw a ball can be caught, in ms. */
const WEEK = 7 * 86_400_000

const today = () => dayText(Date.now())
function demand(me: Person, gender: number, otherwise: string) {
  requireNormal(me)
  const { gender: own } = profileOf(me.id)
  if (!own) throw new Refusal('未设置性别')
  if (own !== gender) throw new Refusal(otherwise)
}

function requireThrow(me: Person) {
  demand(me, WOMAN, '绣球只能由女方来抛')
  if (balls.first({ personId: me.id, day: today() })) throw new Refusal('当日已抛过')
}
route('GET ball/is/send', ({ me }) => {
  requireThrow(me)
  return true
})
route('GET ball/send', ({ me }) => {
  requireThrow(me)
  balls.add({ personId: me.id, day: today(), caughtBy: '' })
})

function requireReach(me: Person) {
  demand(me, MAN, '绣球只能由男方来抢')
  if (reaches.first({ personId: me.id, day: today() })) throw new Refusal('今日已抢过')
}
route('GET ball/is/get', ({ me }) => {
  requireReach(me)
  return true
})
/** Lets a man catch a ball from a woman whom he may meet. Each ball can only be caught once. */
route('GET ball/get', ({ me }) => {
  requireReach(me)
  reaches.add({ personId: me.id, day: today() })
  const inTheAir = balls.find({ caughtBy: '', createdAt: between(Date.now() - WEEK, Date.now()) }, { limit: 200 })
  const first = Math.floor(Math.random() * inTheAir.length)
  const ball = [...inTheAir.slice(first), ...inTheAir.slice(0, first)].find(({ personId }) => {
    const profile = datingProfiles.first({ personId })
    return profile && datingProfiles.first({ ...toMeet(me), id: profile.id })
  })
  if (!ball) return new Reply('今天没抢到', null, undefined, 500)
  balls.change(ball.id, { caughtBy: me.id })
  return userIdIn('lnq', ball.personId)
})
