import crypto from 'node:crypto'
import { syncBuiltinESMExports } from 'node:module'
import { miniApps, type Area } from 'records/mini-apps'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { hallMembers } from './kvr/members'
import { portraits } from './lnq/portraits'
import { bills } from './phone/payments'
import { seededPerson } from './seed/people'
import { Refusal } from './shared/request/area'
import { addPaper } from './shared/request/papers'
import { addPerson, people, userIdIn, type Person } from './shared/request/people'
import { openSession } from './shared/request/sessions'
import { connect, socketPaths } from './shared/request/sockets'
import { openBackends } from './testing'
import {
  allTables,
  tryRequest,
  idsIn,
  idsOf,
  addExamples,
  exploreEndpoints,
  PROOF,
  seededRandom,
  copyUser,
  watchTables,
  knownRequests,
} from './endpoint-explorer'

/** Exceptions: what other users may change or read. The keys give the reasons. */
const allowed = {
  'requests count readers and likes': /changes \w+\.(hits|views|heat|shares)$/,
  'follows and likes add popularity points': /(adds|changes) children_popularity(\.points)?$/,
  'changes notify the users they concern': /adds notices$/,
  'the user who catches a ball gets it': /ball\/get changes dating_balls\.caughtBy$/,
  'watching an advertisement is paid by its advertiser':
    /advertisingClickExpense (adds purse_entries|changes children_ads\.isShown)$/,
  'the first user to accept an open order gets it': /(acceptOrder|waiterjiedan) changes demand_orders\./,
  'masters and companies can read open orders':
    /(jiedandating|detailWaiterOrder|(house|maintain)\/\w+) shows demand_orders\.(name|address|remark)$/,
  'the phone numbers of service providers are public': /shows (masters\.phone|companies\.contactsPhone)$/,
  'members of a group can read its messages': /chat\/(history|getUserConversationList) shows kin_messages\.payload$/,
  'employers can read résumés': /getVitaeInfo shows resume_entries\./,
  'the qualifications of teachers are public': /shows emotion_teachers\.qualification$/,
}

/** Patterns for fields with private data, such as "masters.phone". */
const PRIVATE_FIELDS =
  // Excludes the pronunciation of words (words.ukphone).
  /(?<!words\.\w+)phone|mobile|email|wx|wechat|alipay|hash|card|identi|shenfen|zheng|licen|certific|qualific|annex/i
const PRIVATE_TABLES = [
  /(messages|orders|addresses|searches|notices|complaints|reports|suggestions|invitations|reviews|entries)\./,
  /^(health_\w+|cares|babies|baby_\w+|relatives|phrases|phone_bills|ai_quotas)\./,
  /^children_(watched|withdrawals|given_gifts|owned_gifts|places|deeds|shop_invoices|users)\./,
  /^dating_(photos\.|queries\.|profiles\.contact)/,
]
const FIRST_MARK = 19_000_000_000
const marks: string[] = []
/** Replaces private texts and numbers with unique numbers, so that each occurrence in a response can be traced. */
function withMarks(value: unknown, from: string): unknown {
  if (Array.isArray(value)) return value.map((part) => withMarks(part, from))
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, withMarks(part, from)]))
  // Keep codes, ids and times, because the backends need them to find records.
  const isWritten = PRIVATE_FIELDS.test(from) || /[^ -~]|\d{7}|^\//.test(String(value))
  const isText = typeof value === 'string' && value && isWritten && !idsIn(value).length
  const isNumber = Number.isInteger(value) && Number(value) > 9 && Number(value) < 1e9
  if (!isText && !isNumber) return value
  const mark = FIRST_MARK + marks.push(from) - 1
  return isText ? String(mark) : mark
}

const findings = { changed: new Map<string, string>(), shown: new Map<string, string>() }
const describeRequest = (path: string, data: object) => `${path.replace('/vaxi-api/', '')} with ${JSON.stringify(data)}`

/** Id of a user with nearly all roles. `owner()` returns the current record, as the test changes it. */
let ownId = ''
const owner = () => people.get(ownId)!

beforeAll(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  vi.spyOn(Math, 'random').mockImplementation(seededRandom)
  // Slow password hashes would make thousands of attempts take too long.
  const fastHash = (secret: unknown, salt: unknown) => crypto.createHash('sha256').update(`${salt} ${secret}`).digest()
  vi.spyOn(crypto, 'scryptSync').mockImplementation(fastHash)
  syncBuiltinESMExports()
  // Detecting faces takes long, too.
  vi.spyOn(portraits, 'get').mockResolvedValue(true)

  const backends = openBackends()
  ownId = seededPerson(1).id
  addPaper(PROOF, owner())
  watchTables()
  for (const table of allTables()) table.find({}, { newest: true, limit: 50 }).forEach((row) => addExamples(row))
  // Each round pays the orders that it has placed, so that the next one can use what was bought.
  for (let round = 0; round < 4; round++) {
    await exploreEndpoints(owner())
    for (const { id } of bills.find()) await backends.payOnPhone(id)
    await vi.advanceTimersByTimeAsync(60_000)
  }

  const strangers = [addPerson({ phone: '13600000001' }), copyUser(owner(), '13600000002')]
  // Members of an ancestral hall can read its data, so remove the second stranger from all halls.
  hallMembers.remove({ personId: strangers[1].id })
  const strangerIds = strangers.map(idsOf)
  const isOf = (ids: Set<string>, row: object) => idsIn(row).some((id) => ids.has(id))
  for (const table of allTables())
    for (const row of table.find().filter((row) => !strangerIds.some((ids) => isOf(ids, row))))
      for (const [field, value] of Object.entries(row)) {
        const from = `${table.name}.${field}`
        if ([PRIVATE_FIELDS, ...PRIVATE_TABLES].some((names) => names.test(from)))
          table.change(row.id, { [field]: withMarks(value, from) })
      }

  for (const [at, who] of ['someone new', 'someone with all roles'].entries())
    for (const [path, known] of knownRequests)
      for (const example of known) {
        const { data, writes, answer } = await tryRequest(path, strangers[at], (field) => example[field])
        const report = (list: Map<string, string>, action: string) => {
          if (
            Object.values(allowed).some((cases) => cases.test(`${path.split(' ')[0]} ${action}`)) ||
            list.has(path + action)
          )
            return
          list.set(path + action, `${action} when ${who} calls ${describeRequest(path, data)}`)
        }
        const added = writes.flatMap(({ action, row }) => (action.startsWith('adds') ? row.id : []))
        for (const { action, row } of writes) {
          const isOthers = action.startsWith('adds') ? row.personId : !added.includes(row.id)
          if (isOthers && !isOf(strangerIds[at], row)) report(findings.changed, action)
        }
        for (const [mark] of answer.matchAll(/\b190000\d{5}\b/g))
          if (!JSON.stringify(data).includes(mark)) report(findings.shown, `shows ${marks[Number(mark) - FIRST_MARK]}`)
      }
}, 600_000)
afterAll(() => {
  vi.restoreAllMocks()
  syncBuiltinESMExports()
})

test("a stranger can't change other users' records", () => expect([...findings.changed.values()]).toEqual([]))

test("private data aren't returned to others", () => expect([...findings.shown.values()]).toEqual([]))

test('trying phone numbers only reveals a few owners, and none to guests', async () => {
  const { phone, nickname, id } = people.first({ nickname: '苏婉清' })!
  const identifiesUser = new RegExp(`${nickname}|${id.slice(0, -1)}`)
  const leaks: string[] = []
  let last = 13_700_000_000
  for (const [path, known] of knownRequests)
    for (const field in known.at(-1)) {
      const lookUp = async (me: Person | undefined, number: string) =>
        (await tryRequest(path, me!, (name) => (name === field ? number : known.at(-1)![name]))).answer
      const asGuest = await lookUp(undefined, phone)
      if (identifiesUser.test(asGuest) && !identifiesUser.test(await lookUp(undefined, '13999999999')))
        leaks.push(`${path} to a guest`)
      const me = addPerson({ phone: String(last++) })
      if (!identifiesUser.test(await lookUp(me, phone)) || identifiesUser.test(await lookUp(me, '13999999999')))
        continue
      for (let time = 0; time < 50; time++) await lookUp(me, phone)
      if (identifiesUser.test(await lookUp(me, phone))) leaks.push(path)
    }
  expect(leaks).toEqual([])
})

test('invalid data are refused', async () => {
  const invalidValues = ['toString', '', '1e999', '2026-13-45', '\ud800', -1, null, [], [null], {}]
  const failures = new Map<string, string>()
  for (const [path, known] of knownRequests)
    for (const field in known.at(-1))
      for (const value of invalidValues) {
        const valueOf = (name: string) => (name === field ? value : known.at(-1)![name])
        const { data, error } = await tryRequest(path, owner(), valueOf)
        if (error && !(error instanceof Refusal))
          failures.set(path + error, `${error} in ${describeRequest(path, data)}`)
      }
  expect([...failures.values()]).toEqual([])
})

test('a socket only opens for the user in its address', () => {
  openBackends()
  const [{ id, phone }, stranger] = [seededPerson(1), addPerson({ phone: '13600000003' })]
  const [own, other] = [id, stranger.id].map(openSession)
  const areas = Object.keys(miniApps) as Area[]
  const names = [phone, ...areas.map((area) => userIdIn(area, id))]
  const talks = allTables().flatMap((table) => table.find({ personId: id }).flatMap((row) => row.sessionId ?? []))
  const peer = { send() {}, ping() {}, close() {} }
  const addresses = socketPaths()
    .filter((path) => /:(me|phone)/.test(path))
    .map((path) => ({
      path,
      urls: names.flatMap((name) =>
        [...new Set(path.includes(':sessionId') ? talks : [''])].map((talk) =>
          path
            .replace(/:(me|phone)/, name)
            .replace(':sessionId', String(talk))
            .replace(/:\w+/g, '1'),
        ),
      ),
    }))
  const opens = (address: string, token: string) => Boolean(connect(address, token, 'test', peer))
  expect(addresses.filter(({ urls }) => !urls.some((url) => opens(url, own))).map(({ path }) => path)).toEqual([])
  expect(addresses.flatMap(({ urls }) => urls.filter((url) => opens(url, other)))).toEqual([])
})
