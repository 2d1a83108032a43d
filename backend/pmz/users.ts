/*
 * Serves profiles and follows, and holds the ledgers for the users' money and coins. A profile
 * joins the shared person with texts kept only for this area; `profileOf` builds what others may
 * see, and `ownProfile` adds the rest. Follows change through `follow`, which keeps the marks and
 * the popularity in step for the routes and for account deletion alike. Ids in answers come from
 * `userIdIn('pmz', …)`, while follows are stored under the ids that `userIdIn('vj', …)` returns,
 * so requests have to be converted first.
 */
import type { Children, StoredFields } from 'contract'
import type { Follow, User, UserProfile } from 'contract/pmz/users'
import { ledger, yuan } from '../shared/money/ledger'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { isPhoneNumber, findByPhone } from '../shared/person/phone-numbers'
import { namesOf } from '../shared/place/regions'
import { area, pageOf, pagination, Refusal, Reply } from '../shared/request/area'
import { authorOf, findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'
import { notices } from '../shared/talk/notices'
import { dayText } from '../shared/time/times'
import { addPopularity, FOLLOWER } from './popularity'

const { route, publicRoute } = area('pmz')

const [FROZEN_OR_GONE, ACTIVE] = [0, 1]
const profileTexts = profiles('children_users', { hobby: '', remark: '' })
export const wallet = ledger('pmz')
export const giftMoney = ledger('pmz gifts')
export const articleMoney = ledger('pmz articles')
export const promotionMoney = ledger('pmz promotion')
/** Users' coins. Amounts are in whole coins, not in cents. */
export const coins = ledger('pmz coins')

/** Returns January 1 of the year that results in the right age, to hide the real birthday. */
function dayByAge(birthday: string) {
  const today = dayText(Date.now())
  // Subtracts one more year if this year's birthday is still to come; month and day compare
  // correctly as text because they are padded with zeros. In March 2025, someone born in May 1993
  // is 2025 - 1993 - 1 = 31, which gives January 1, 1994. An empty birthday stays empty.
  const age = Number(today.slice(0, 4)) - Number(birthday.slice(0, 4)) - Number(today.slice(5) < birthday.slice(5))
  return birthday && `${Number(today.slice(0, 4)) - age}-01-01`
}

export const hobbiesOf = ({ id }: Person) => profileTexts.of(id).hobby

const profileOf = (person: Person): UserProfile => ({
  buyerUserId: userIdIn('pmz', person.id),
  name: person.nickname,
  headImage: person.header,
  sex: person.sex || null,
  birthday: dayByAge(person.birthday),
  site: Object.values(namesOf(person.regionCode)).filter(Boolean).join('-'),
})
/**
 * The real birthday has to come last, because it replaces the disguised one from `profileOf`.
 */
const ownProfile = (me: Person): UserProfile => ({ ...profileOf(me), ...profileTexts.of(me.id), birthday: me.birthday })
route('GET user/getUser', ({ me }): User => ({
  ...ownProfile(me),
  state: ACTIVE,
  notRead: notices.count({ personId: me.id, area: 'pmz', read: false }),
  balance: yuan(wallet.balance(me.id)),
  giftCoin: coins.balance(me.id),
  // Whether the user has a pay password.
  paymentCode: me.payHash ? '1' : '',
  wechatOpenId: me.wechat ? '1' : '',
  aliUserId: me.alipayAccount ? '1' : '',
}))
/** Returns a user's profile. For deleted accounts, its id is "0". */
publicRoute('GET user/getUserById', ({ data, me }) => {
  const person = findPerson(data.userId)
  if (!person) return { buyerUserId: String(FROZEN_OR_GONE), name: '已注销用户' }
  // The route is public, so `me` may be missing. Then even the user's own id gets the public
  // profile.
  return person.id === me?.id ? ownProfile(me) : profileOf(person)
})
route('POST user/update', ({ me, data }) => {
  const regionCode = String(data.area ?? '')
    .split(',')
    .at(-1)!
  profileTexts.change(me.id, {
    hobby: validText(data.hobby, 100),
    remark: validText(data.remark, 100),
  } satisfies StoredFields<
    Children['POST /user/update'],
    'buyerUserId name headImage sex birthday site area state notRead balance giftCoin paymentCode wechatOpenId aliUserId'
  >)
  // A missing or unknown region leaves the stored one as it is, whereas the two texts above are
  // written with each update.
  if (namesOf(regionCode).province) people.change(me.id, { regionCode })
})

export const follows = marks('children follow')
/**
 * Sets or removes a follow and moves the popularity with it. Nothing happens for oneself or if the
 * state is already right, so repeated taps can't add or take points twice. `since` is handed on to
 * the mark.
 */
export function follow(me: string, other: string, on: boolean, since?: number) {
  if (me === other || follows.has(me, other) === on) return
  follows.set(me, other, on, since)
  // A deleted account has no popularity to change, but its mark above is still updated.
  if (people.get(other)) addPopularity(other, on ? FOLLOWER : -FOLLOWER)
}
/** Deleted accounts no longer count as followers. Otherwise, users could raise their popularity with new accounts. */
beforeAccountDeletion(({ id }) => follows.targetsOf(id).forEach((other) => follow(id, other, false)))
route('POST pmzAttention/save', ({ me, data }) => {
  const person = findPerson(data.userId)
  if (!person) throw new Refusal('该用户已注销！')
  follow(me.id, person.id, true)
})
// Don't look up the user, because this has to work for deleted accounts, too.
route('POST pmzAttention/deleteByVideoId', ({ me, data }) => follow(me.id, userIdIn('vj', String(data.text)), false))

// The answer depends on which ids are given: with both, 1 or 0 for whether `createId` follows
// `userId`; with `userId` alone, the number of followers; with `createId` alone, the number of
// followed users.
publicRoute('POST pmzAttention/selectCount', ({ data: { userId, createId } }) => {
  const [followed, follower] = [userId, createId].map((id) => (id ? userIdIn('vj', String(id)) : ''))
  if (followed && follower) return Number(follows.has(follower, followed))
  return followed ? follows.count(followed) : follows.countTargets(follower)
})

/** Returns ids of users with a matching name or id. If `me` is set, also finds users by phone number. */
function userIdsMatching(words: string, me?: Person): string[] {
  // `findByPhone` may return one person, several or none, which is evened out into a list here.
  const byNumber = me && isPhoneNumber(words) ? [findByPhone(words, me) ?? []].flat() : []
  // The words are also tried as an id without checking that such a user exists. The caller drops
  // ids without a follow. The set removes users who were found in more than one way.
  return [...new Set([userIdIn('vj', words), ...[...byNumber, ...people.find({ words })].map(({ id }) => id)])]
}
publicRoute('POST pmzAttention/selectPage', ({ data, me }) => {
  // With `createId`, the list shows whom that user follows, searched by `userName`. Otherwise, it
  // shows the followers of `userId`, searched by `createName`.
  const isFollower = Boolean(data.createId)
  const owner = userIdIn('vj', String(data.createId || data.userId))
  const words = String((isFollower ? data.userName : data.createName) ?? '').trim()
  const idsOf = isFollower ? follows.targetsOf : follows.usersOf
  // Returns when the follow was made, or 0 if there is none. The search below uses it twice: as a
  // filter, where 0 drops users outside the list, and to sort the newest first.
  const since = (other: string) => (isFollower ? follows.markedAt(owner, other) : follows.markedAt(other, owner)) ?? 0
  // A search needs the complete list of matches before a page can be cut from it. Without words,
  // `found` stays undefined, and the marks return just the requested page.
  const found = words
    ? userIdsMatching(words, owner === me?.id ? me : undefined)
        .filter(since)
        .sort((a, b) => since(b) - since(a))
    : undefined
  const list = (found ? pageOf(found, data) : idsOf(owner, pagination(data))).map((other): Follow => {
    // Brings both directions back into the same order, so the rest doesn't have to care whose list
    // it is.
    const [follower, followed] = isFollower ? [owner, other] : [other, owner]
    const [{ nickname: createName, header: createImg }, { nickname: userName, header: userImg }] = [
      authorOf(follower),
      authorOf(followed),
    ]
    // Looks at the opposite direction: 1 means that the followed user follows back.
    const ifAttention = follows.has(followed, follower) ? 1 : 0
    const [createId, userId] = [userIdIn('pmz', follower), userIdIn('pmz', followed)]
    return { createId, createName, createImg, userId, userName, userImg, ifAttention }
  })
  // Counts the matches before paging, or the whole list if there was no search.
  const total = found?.length ?? (isFollower ? follows.countTargets(owner) : follows.count(owner))
  // The page expects an empty code.
  return Object.assign(new Reply('操作成功', { list, total }), { code: '' })
})
