import { isIdNumber } from 'records/id-number'
import type { IdCardText, RealNameRecord } from 'contract/vj/real-name'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { alreadyPaid, PLATFORM, sell, serveCheckout } from '../shared/money/orders'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import type { Requester } from '../shared/request/queues'
import { validText } from '../shared/request/validation'
import { notify } from '../shared/talk/notices'
import { recogniseText } from '../shared/text/print'
import { CERTAIN, isSideways, UNREAD, type RecognisedLine } from '../shared/text/recognised'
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

/** Printed on one of the sides of an identity card. */
const LABELS = /姓名|性别|民族|出生|住址|公民身份号码|居民身份证|签发机关|有效期限/
const BACK_WORDS = /居民身份证|签发机关|有效期限/
const ID_NUMBER = /(?<!\d)\d{17}[\dX](?!\d)/gi
/** Angles by which a picture may have to be turned, in degrees. */
const TURNS = [0, 90, 270, 180]
/** Sizes in pixels. The wide gaps in the number are read best on a small picture, unless the card is only a part of it. */
const SIZES = [800, 1400]

/** Returns the rows of text without spaces. Characters that are less certain are `UNREAD`. */
function textIn(lines: RecognisedLine[], minCertainty: number): string {
  const rows: string[] = []
  for (const { row, characters, isCutOff } of lines) {
    const texts = characters.map(({ text, certainty }) => (certainty < minCertainty ? UNREAD : text.trim()))
    rows[row] = (rows[row] ?? '') + texts.join('') + (isCutOff ? UNREAD : '')
  }
  return rows.join('\n')
}

/** Returns the lines of text on a picture of an identity card, or none for other pictures. */
async function linesOnCard(picture: unknown, requester: Requester): Promise<RecognisedLine[]> {
  const address = ownPaper(picture, requester.me)
  if (!address.startsWith('/uploads/')) return []
  for (const turn of TURNS) {
    let found: RecognisedLine[] = []
    for (const longestSide of SIZES) {
      const photo = await recogniseText(address, requester, { turn, longestSide }).catch(() => undefined)
      if (!photo) return []
      const text = textIn(photo.lines, CERTAIN)
      found = LABELS.test(text) && !isSideways(photo.lines) ? photo.lines : []
      if (!found.length || BACK_WORDS.test(text) || text.match(ID_NUMBER)) break
    }
    if (found.length) return found
  }
  return []
}

/** Whether a picture shows the side of an identity card with the emblem. */
export const isCardBack = async (picture: unknown, requester: Requester): Promise<boolean> =>
  BACK_WORDS.test(textIn(await linesOnCard(picture, requester), CERTAIN))

/** Minimum certainty of a name. Rare characters that the models don't know are read as similar ones, such as 旻 as 晏. */
const CERTAIN_NAME = 0.98
/**
 * Reads an identity card. Returns `null` if its number can't be read. The name is missing if one of its characters isn't
 * certain.
 */
export async function readCard(requester: Requester, { positiveIdentity }: Data): Promise<IdCardText | null> {
  const lines = await linesOnCard(positiveIdentity, requester)
  const text = textIn(lines, CERTAIN)
  const idCard = text.match(ID_NUMBER)?.find(isIdNumber)?.toUpperCase()
  if (!idCard) return null
  // The number contains the birthday. If the card says otherwise, something was misread.
  const [, ...birthday] = /出生(\d{4})年(\d\d?)月(\d\d?)日/.exec(text) ?? []
  const isSame = !birthday.length || birthday.map((part) => part.padStart(2, '0')).join('-') === birthdayIn(idCard)
  if (!isSame) return null
  const name = /^姓名(\p{Script=Han}{2,6})$/mu.exec(textIn(lines, CERTAIN_NAME))?.[1]
  return name ? { name, idCard } : { idCard }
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
