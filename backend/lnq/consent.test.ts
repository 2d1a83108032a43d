/*
 * Runs two users against the backend and compares the requests that the app lists with the data it
 * really shows. Each login gives a test the helpers to load the state between two users, send a
 * request and answer one. The first test takes random but repeatable steps and keeps its own
 * record of what each user is willing to share. The second follows a single WeChat id through
 * changes by its owner.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

/**
 * Positions of the two users, which also end up in their WeChat ids, such as wechat_10.
 */
const [SONG, XU] = [13, 10]
const [PENDING, ACCEPTED, REFUSED] = [1, 2, 3]
const PHOTO_INTERVAL_MS = 10_800_001
/**
 * The order matters: the index is the applyType sent and received for contact data, 1 for phone
 * and 2 for wechat. Photos have their own routes and ids.
 */
const kinds = ['photos', 'phone', 'wechat'] as const
type Kind = (typeof kinds)[number]
interface SharingRequest {
  id: string
  kind: Kind
  isOwn: boolean
  status: number
}

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // Only the date is faked, so timers that the backend waits for keep running.
  vi.useFakeTimers({ toFake: ['Date'] })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

async function logIn(position: number) {
  const { request, map } = await backends.logIn(position)
  const setWechat = (wx: string) => request('lnqapi/user/addWx', { wx })
  await setWechat(`wechat_${position}`)
  return {
    id: map.lnqUserId as string,
    setWechat,
    /** Returns the requests between both users and what is shared, as the app shows it. */
    async load(userId: string) {
      // Own requests must stay at the odd positions, because isOwn is derived from the index
      // below.
      const lists = ['exchangePage', 'myExchangePage', 'applyPage', 'myApplyPage']
      const responses = await Promise.all(
        lists.map((list) => request('lnqapi/user/' + list, { currentPage: 1, pageSize: 0 })),
      )
      const requests: SharingRequest[] = responses.flatMap(({ data }, index) =>
        data.records
          .filter((row: object) => Object.values(row).includes(userId))
          .map(({ exchangeId, applyId, applyType, status }: Record<string, number>): SharingRequest => {
            // Rows with an exchangeId are about photos. The others name their kind by applyType.
            const kind = kinds[exchangeId ? 0 : applyType]
            return { id: String(exchangeId || applyId), kind, isOwn: index % 2 === 1, status }
          }),
      )
      const { avatarUnlocked: photos } = (await request('lnqapi/user/baseInfo', { userId })).data
      const { tel, wechatId } = (await request('lnqapi/user/userInfo', { userId })).data
      return { requests, shared: { photos, phone: Boolean(tel), wechat: Boolean(wechatId) } }
    },
    send: (userId: string, kind: Kind) =>
      kind === 'photos'
        ? request('lnqapi/user/exchangePhoto', { userId })
        : request('lnqapi/user/applyUserInfo', { recvId: userId, applyType: kinds.indexOf(kind) }),
    answer({ id, kind }: SharingRequest, status: number) {
      if (kind !== 'photos') return request('lnqapi/user/passApply', { applyId: id, status })
      return request(`lnqapi/user/${status === ACCEPTED ? 'confirm' : 'refuse'}Exchange`, { exchangeId: id })
    },
  }
}

/** Returns pseudo-random numbers, the same in each run. */
function dice(seed: number) {
  return (sides: number) => {
    // The product stays below 2^53, so no digits are lost. Seed 39 becomes 39 * 48271 = 1882569
    // first.
    seed = (seed * 48271) % 2147483647
    return seed % sides
  }
}

test('both users see the state of their requests, and never what was refused', async () => {
  const users = [await logIn(SONG), await logIn(XU)]
  const roll = dice(39)
  /** What each user is willing to share. Users who request something offer the same in return. */
  const offers = users.map(() => ({ photos: false, phone: false, wechat: false }))
  const steps: string[] = []
  let turn = 0
  let before = await users[turn].load(users[1 - turn].id)
  for (let step = 0; step < 150; step++) {
    const [me, other] = [users[turn], users[1 - turn]]
    const pending = before.requests.filter(({ isOwn, status }) => !isOwn && status === PENDING)
    // The roll can land one past the end, which means asking for something new. With two pending
    // requests, 0 and 1 answer one of them and 2 asks.
    const answered = pending[roll(pending.length + 1)]
    const kind = answered?.kind ?? kinds[roll(kinds.length)]
    const accepts = !answered || roll(2) === 1
    steps.push(`${turn} ${answered ? (accepts ? 'agrees' : 'refuses') : 'asks'}: ${kind}`)
    const log = steps.slice(-9).join('\n')
    if (answered) {
      expect((await me.answer(answered, accepts ? ACCEPTED : REFUSED)).code, log).toBe(200)
    } else {
      vi.setSystemTime(Date.now() + PHOTO_INTERVAL_MS)
      const isPending = before.requests.some(
        (request) => request.isOwn && request.kind === kind && request.status === PENDING,
      )
      // A second request for contact data fails while the user's first is pending. Photos can be
      // requested again, because the clock has moved on.
      expect((await me.send(other.id, kind)).code === 200, log).toBe(kind === 'photos' || !isPending)
    }
    offers[turn][kind] = accepts

    // Must be read before the new state is loaded. The next viewer may be the other user, but
    // sharing is mutual here, as nobody changes their contact data.
    const wasShared = before.shared[kind]
    turn = roll(2)
    before = await users[turn].load(users[1 - turn].id)
    const { requests, shared } = before
    const isAccepted = (kind: Kind) => requests.some((request) => request.kind === kind && request.status === ACCEPTED)
    expect({ photos: isAccepted('photos'), phone: isAccepted('phone'), wechat: isAccepted('wechat') }, log).toEqual(
      shared,
    )
    // Once shared, phone numbers and WeChat ids stay visible.
    if (!offers.every((offer) => offer[kind])) expect(shared[kind], log).toBe(kind !== 'photos' && wasShared)
  }
})

test('a changed WeChat id stays hidden until another request is accepted', async () => {
  const [song, xu] = [await logIn(SONG), await logIn(XU)]
  async function exchange() {
    await song.send(xu.id, 'wechat')
    const request = (await xu.load(song.id)).requests.find(({ status }) => status === PENDING)!
    expect((await xu.answer(request, ACCEPTED)).code).toBe(200)
  }
  const visible = async () => [(await song.load(xu.id)).shared.wechat, (await xu.load(song.id)).shared.wechat]
  await exchange()
  // This is the id already set at login, so it doesn't count as a change.
  await xu.setWechat('wechat_10')
  expect(await visible()).toEqual([true, true])
  await xu.setWechat('away_from_song')
  // Only the owner who changed the id is hidden. The other user's id stays visible to them.
  expect(await visible()).toEqual([false, true])
  await exchange()
  expect(await visible()).toEqual([true, true])
})
