import { area, Refusal, Reply } from '../shared/request/area'
import { userIdIn, type Person } from '../shared/request/people'
import { between, table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { datingProfiles, profileOf, requireActive, candidatesFor } from './profiles'

const { route } = area('lnq')

interface Ball extends Row {
  /** Id of the woman who has thrown the ball, in a game to find a partner. */
  personId: string
  day: string
  /** Id of the man who has caught the ball in this game, or an empty string. */
  caughtBy: string
}
export const balls = table<Ball>('dating_balls', 'personId', 'caughtBy')
/** A man's attempt to catch a ball that a woman has thrown. Men have one attempt a day. */
interface CatchAttempt extends Row {
  personId: string
  day: string
}
const catchAttempts = table<CatchAttempt>('dating_ball_reaches', 'personId')

const [MAN, WOMAN] = [1, 2]
/** How long a ball can be caught in the game. */
const WEEK_MS = 7 * 86_400_000

const today = () => dayText(Date.now())
function requireGender(me: Person, gender: number, refusal: string) {
  requireActive(me)
  const { gender: ownGender } = profileOf(me.id)
  if (!ownGender) throw new Refusal('未设置性别')
  if (ownGender !== gender) throw new Refusal(refusal)
}
const isSearching = (me: Person) => profileOf(me.id).isSingle === 1

function requireThrow(me: Person) {
  requireGender(me, WOMAN, '绣球只能由女方来抛')
  if (!isSearching(me)) throw new Refusal('单身且没有暂停匹配时才能抛绣球')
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

function requireCatch(me: Person) {
  requireGender(me, MAN, '绣球只能由男方来抢')
  // The app only knows this message: after others, it would show that he has caught nothing.
  if (!isSearching(me) || catchAttempts.first({ personId: me.id, day: today() })) throw new Refusal('今日已抢过')
}
route('GET ball/is/get', ({ me }) => {
  requireCatch(me)
  return true
})
route('GET ball/get', ({ me }) => {
  requireCatch(me)
  catchAttempts.add({ personId: me.id, day: today() })
  const openBalls = balls.find({ caughtBy: '', createdAt: between(Date.now() - WEEK_MS, Date.now()) }, { limit: 200 })
  const start = Math.floor(Math.random() * openBalls.length)
  const ball = [...openBalls.slice(start), ...openBalls.slice(0, start)].find(({ personId }) => {
    const profile = datingProfiles.first({ personId })
    return profile && datingProfiles.first({ ...candidatesFor(me), id: profile.id })
  })
  if (!ball) return new Reply('今天没抢到', null, undefined, 500)
  balls.change(ball.id, { caughtBy: me.id })
  return userIdIn('lnq', ball.personId)
})
