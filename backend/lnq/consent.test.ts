import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

const [SONG, XU] = [13, 10]
const [OPEN, AGREED, REFUSED] = [1, 2, 3]
const THREE_HOURS = 10_800_001
const kinds = ['photos', 'phone', 'wechat'] as const
type Kind = (typeof kinds)[number]
interface Card {
  id: string
  kind: Kind
  isMine: boolean
  status: number
}

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

async function caller(position: number) {
  const { request, map } = await backends.logIn(position)
  await request('lnqapi/user/addWx', { wx: `wechat_${position}` })
  return {
    id: map.lnqUserId as string,
    /** Returns the requests between both users and what is shared, as the app shows it. */
    async look(userId: string) {
      const lists = ['exchangePage', 'myExchangePage', 'applyPage', 'myApplyPage']
      const answers = await Promise.all(
        lists.map((list) => request('lnqapi/user/' + list, { currentPage: 1, pageSize: 0 })),
      )
      const cards: Card[] = answers.flatMap(({ data }, index) =>
        data.records
          .filter((row: object) => Object.values(row).includes(userId))
          .map(({ exchangeId, applyId, applyType, status }: Record<string, number>): Card => {
            const kind = kinds[exchangeId ? 0 : applyType]
            return { id: String(exchangeId || applyId), kind, isMine: index % 2 === 1, status }
          }),
      )
      const { avatarUnlocked: photos } = (await request('lnqapi/user/baseInfo', { userId })).data
      const { tel, wechatId } = (await request('lnqapi/user/userInfo', { userId })).data
      return { cards, open: { photos, phone: Boolean(tel), wechat: Boolean(wechatId) } }
    },
    wish: (userId: string, kind: Kind) =>
      kind === 'photos'
        ? request('lnqapi/user/exchangePhoto', { userId })
        : request('lnqapi/user/applyUserInfo', { recvId: userId, applyType: kinds.indexOf(kind) }),
    answer({ id, kind }: Card, status: number) {
      if (kind !== 'photos') return request('lnqapi/user/passApply', { applyId: id, status })
      return request(`lnqapi/user/${status === AGREED ? 'confirm' : 'refuse'}Exchange`, { exchangeId: id })
    },
  }
}

/** Pseudo-random, the same in each run. */
function dice(seed: number) {
  return (sides: number) => {
    seed = (seed * 48271) % 2147483647
    return seed % sides
  }
}

test('both users see the state of their requests, and never what was refused', async () => {
  const people = [await caller(SONG), await caller(XU)]
  const roll = dice(39)
  /** What each user currently offers to share. Sending a request also offers the same to the other user. */
  const offers = people.map(() => ({ photos: false, phone: false, wechat: false }))
  const story: string[] = []
  let turn = 0
  let seen = await people[turn].look(people[1 - turn].id)
  for (let step = 0; step < 150; step++) {
    const [me, other] = [people[turn], people[1 - turn]]
    const questions = seen.cards.filter(({ isMine, status }) => !isMine && status === OPEN)
    const question = questions[roll(questions.length + 1)]
    const kind = question?.kind ?? kinds[roll(kinds.length)]
    const agrees = !question || roll(2) === 1
    story.push(`${turn} ${question ? (agrees ? 'agrees' : 'refuses') : 'asks'}: ${kind}`)
    const told = story.slice(-9).join('\n')
    if (question) {
      expect((await me.answer(question, agrees ? AGREED : REFUSED)).code, told).toBe(200)
    } else {
      vi.setSystemTime(Date.now() + THREE_HOURS)
      const waits = seen.cards.some((card) => card.isMine && card.kind === kind && card.status === OPEN)
      expect((await me.wish(other.id, kind)).code === 200, told).toBe(kind === 'photos' || !waits)
    }
    offers[turn][kind] = agrees

    const wasOpen = seen.open[kind]
    turn = roll(2)
    seen = await people[turn].look(people[1 - turn].id)
    const { cards, open } = seen
    const agreed = (kind: Kind) => cards.some((card) => card.kind === kind && card.status === AGREED)
    expect({ photos: agreed('photos'), phone: agreed('phone'), wechat: agreed('wechat') }, told).toEqual(open)
    // Once shared, phone numbers and WeChat ids stay visible.
    if (!offers.every((offer) => offer[kind])) expect(open[kind], told).toBe(kind !== 'photos' && wasOpen)
  }
})
