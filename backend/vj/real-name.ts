import { checkDigit, isIdNumber } from 'records/id-number'
import type { RealNameRecord } from 'contract/vj/real-name'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { alreadyPaid, PLATFORM, sell, serveCheckout } from '../shared/money/orders'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import type { Requester } from '../shared/request/queues'
import { validText } from '../shared/request/validation'
import { notify } from '../shared/talk/notices'
import { recogniseText } from '../shared/text/print'
import { yuan } from '../shared/money/ledger'
import { reviews } from '../shared/time/reviews'
import { table, type Row } from '../shared/store'

const paths = area('vj')

const { route } = paths

/** The price of the identity check in cents. `before` is the price without the discount. */
const PRICE = { now: 990, before: 1990 }

interface Identity extends Row {
  personId: string
  name: string
  idCard: string
  positiveIdentity: string
  negativeIdentity: string
  /** 1 after the documents were checked. */
  status: 0 | 1
}
export const identities = table<Identity>('identities', 'personId')

/** Returns the birthday in an identity number, such as "1996-04-05". */
export const birthdayIn = (idCard: string) => idCard.slice(6, 14).replace(/(....)(..)(..)/, '$1-$2-$3')

/** Returns the user's identity data with the status of their check, or `null` if there are none. */
function identityOf(person: Person): RealNameRecord | null {
  const existing = identities.first({ personId: person.id })
  if (!existing) return null
  const { name, idCard, positiveIdentity, negativeIdentity, status } = existing
  const sex = Number(idCard[16]) % 2 ? '男' : '女'
  const isUnderReview = !status && checks.of(person.id)[0]?.state === 'waiting'
  return { name, idCard, sex, birth: birthdayIn(idCard), positiveIdentity, negativeIdentity, status, isUnderReview }
}

async function textOnPaper(picture: unknown, requester: Requester): Promise<string> {
  const address = ownPaper(picture, requester.me)
  const { lines } = address.startsWith('/uploads/')
    ? await recogniseText(address, requester).catch(() => ({ lines: [] }))
    : { lines: [] }
  return lines.map(({ text }) => text.replace(/\s/g, '')).join('\n')
}
function parseCard(text: string) {
  const idCard = text.match(/\d{17}[\dX]/gi)?.find(isIdNumber)
  const name = /姓名(\p{Script=Han}{2,6})/u.exec(text)?.[1]
  return idCard && name ? { name, idCard: idCard.toUpperCase() } : undefined
}

const BACK_WORDS = /居民身份证|签发机关|有效期限/
/** Minimum number of Chinese characters. Fewer may just be a misread pattern on the photo. */
const MIN_CHARACTERS = 8
/**
 * Whether a picture may be the back of an identity card: it has the words that are printed there, or hardly any text.
 */
export async function isCardBack(picture: unknown, requester: Requester): Promise<boolean> {
  const text = await textOnPaper(picture, requester)
  return BACK_WORDS.test(text) || (text.match(/\p{Script=Han}|\d{17}/gu) ?? []).length < MIN_CHARACTERS
}

/**
 * Reads the name and the number on an identity card. If that fails, makes them up from the user's profile. Returns
 * `null` for the back of a card, or if the profile has no birthday or sex.
 */
export async function readCard(requester: Requester, { positiveIdentity }: Data) {
  const { id, nickname, sex, birthday, regionCode } = requester.me
  const text = await textOnPaper(positiveIdentity, requester)
  const card = parseCard(text)
  if (card) return card
  if (BACK_WORDS.test(text) || !birthday || !sex) return null
  const digits = regionCode + birthday.replaceAll('-', '') + id.slice(-2) + (sex === '男' ? '1' : '2')
  return { name: nickname, idCard: digits + checkDigit(digits) }
}

/** Maximum length of the name on an identity card. */
const MAX_NAME_LENGTH = 50
/** Returns the fields of an identity check. Throws a refusal if one is missing or invalid. */
export function validIdentity(me: Person, { name, card, ...sides }: Data) {
  const positiveIdentity = ownPaper(sides.positiveIdentity, me)
  const negativeIdentity = ownPaper(sides.negativeIdentity, me)
  if (![name, card, positiveIdentity, negativeIdentity].every((text) => typeof text === 'string' && text.trim())) {
    throw new Refusal('请完善认证信息')
  }
  if (!isIdNumber(card)) throw new Refusal('身份证号有误，请核对')
  return { name: validText(name, MAX_NAME_LENGTH), idCard: card.toUpperCase(), positiveIdentity, negativeIdentity }
}

const listeners: ((identity: Identity) => void)[] = []
/** Adds a function that runs after a user's identity was approved. */
export const onIdentityApproval = (listener: (identity: Identity) => void) => void listeners.push(listener)
export function approveIdentity(id: string) {
  const identity = identities.change(id, { status: 1 })
  if (identity) listeners.forEach((listener) => listener(identity))
}
const checks = reviews<{ id: string }>('identity', ({ personId, record }) => {
  approveIdentity(record.id)
  // Only mini-apps have a list of notices.
  notify(personId, 'vq', '实名认证', '您的实名认证已通过审核。')
})
sell('vj', '12', {
  subject: '实名认证',
  price(params, me) {
    if (requireOwn(identities, params.id, me).status === 1) throw new Refusal('您已完成实名认证')
    if (checks.of(me.id)[0]?.state === 'waiting') throw alreadyPaid('认证费已支付，正在审核中')
    return PRICE.now
  },
  methods: [PLATFORM],
  paid: ({ personId, params }) => checks.submit(personId, { id: params.id }),
})

/** Endpoints for paying the fee. The documents are checked afterwards. */
serveCheckout(paths, { root: 'enterorder/' })

route('POST getRenzhengByPhone', ({ me }) => identityOf(me))
route('POST orcCard', (call) => readCard(call, call.data))
route('POST renzheng', ({ me, data }) => {
  const existing = identities.first({ personId: me.id })
  if (existing?.status === 1) throw new Refusal('您已完成实名认证')
  if (checks.of(me.id)[0]?.state === 'waiting') throw new Refusal('正在审核中，请耐心等待')
  const fields = { ...validIdentity(me, data), status: 0 as const }
  const { id } = existing ? identities.change(existing.id, fields)! : identities.add({ ...fields, personId: me.id })
  return { id, money: yuan(PRICE.now), yuanjia: yuan(PRICE.before) }
})
