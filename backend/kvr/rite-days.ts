import type { RiteReminder } from 'contract/kvr/almanac'
import { splitDate } from 'records/kvr/death-date'
import { area, Refusal, Reply } from '../shared/request/area'
import { between, oneOf, table, type Row } from '../shared/store'
import { notify, pushMessage } from '../shared/talk/notices'
import { delayedJob, everyDay } from '../shared/time/jobs'
import { dayText } from '../shared/time/times'
import { festivalDate, festivalOn, festivals, OWN_DAY } from './festivals'
import { requireAltar, findAltar } from './altars'
import { hallMembers, membershipIn, requireMember, onHallDeletion } from './members'
import { rites } from './offerings'

const { route } = area('kvr')

/** A day of the year on which the members of a hall are reminded to make offerings. */
interface RiteDay extends Row {
  altarId: string
  hallId: string
  /** Id of a festival, or a date such as "04-05". */
  day: string
  /** The reminders start on this date. Empty for festivals. */
  date: string
}
const riteDays = table<RiteDay>('rite_days', 'altarId', 'hallId', 'day')
onHallDeletion((hallId) => riteDays.remove({ hallId }))

const DEFAULT_FESTIVALS = ['除夕', '清明节', '中元节']
export function addDefaultDays(hallId: string) {
  for (const { id, name } of festivals)
    if (DEFAULT_FESTIVALS.includes(name)) riteDays.add({ altarId: hallId, hallId, day: id, date: '' })
}
const addRiteDay = (altarId: string, hallId: string, date: string) =>
  riteDays.add({ altarId, hallId, day: date.slice(5), date })

export const removeRiteDays = (altarId: string) => void riteDays.remove({ altarId })

const isValidDate = (date: string) => /^\d{4}-\d\d-\d\d$/.test(date) && new Date(date).toJSON()?.slice(0, 10) === date

/** Converts "1998-7-3" to "1998-07-03". Returns an empty string if a part is missing. */
function completeDate(death: string): string {
  const [year, month, day] = splitDate(death)
  const date = [year.padStart(4, '0'), month.padStart(2, '0'), day.padStart(2, '0')].join('-')
  return Number(year) && isValidDate(date) ? date : ''
}
/** Adds a reminder for the death day. With `oldDeath`, moves the earlier one, unless a member has removed it. */
export function addDeathDay(altarId: string, hallId: string, death: string, oldDeath = '') {
  const [date, oldDate] = [completeDate(death), completeDate(oldDeath)]
  if (date === oldDate) return
  const wasRemoved = oldDate && !riteDays.remove({ altarId, date: oldDate })
  if (date && !wasRemoved && !riteDays.first({ altarId, date })) addRiteDay(altarId, hallId, date)
}

/** Returns a filter for the reminders that are due today. */
function dueToday() {
  const today = dayText(Date.now())
  const days = [today.slice(5)]
  // In years without 29 February, reminders for that day are due on 28 February.
  if (days[0] === '02-28' && !isValidDate(`${today.slice(0, 4)}-02-29`)) days.push('02-29')
  const festival = festivalOn(today)
  if (festival) days.push(festival.id)
  return { day: oneOf(days), date: between('', today) }
}

export const altarsDueToday = (hallId: string) =>
  new Set(riteDays.find({ ...dueToday(), hallId }).map(({ altarId }) => altarId))

const MAX_NAMES = 3
function reminderOf(hallId: string, days: RiteDay[]): RiteReminder | undefined {
  const altars = [...new Set(days.map(({ altarId }) => altarId))].flatMap((id) => {
    const altar = findAltar(id)
    if (!altar) return []
    // The shared altar of an ancestral hall is for all ancestors.
    return altar.kind === 'ancestral' && id === hallId ? { ...altar, name: `${altar.name}氏祖先` } : altar
  })
  if (!altars.length) return undefined
  const festival = festivals.find(({ id }) => days.some(({ day }) => day === id))
  const names = altars.slice(0, MAX_NAMES).map(({ name }) => name)
  const deceased = names.join('、') + (altars.length > MAX_NAMES ? `等${altars.length}位先人` : '')
  return {
    content: festival ? `今天是${festival.name}，为${deceased}上一炷香吧` : `今天是${deceased}的祭祀日，上一炷香吧`,
    img: festival ? festival.picture : OWN_DAY,
    type: altars[0].kind === 'ancestral' ? 1 : 0,
    ji_si_tang_id: hallId,
  }
}
function byHall(days: RiteDay[]): Map<string, RiteDay[]> {
  const halls = new Map<string, RiteDay[]>()
  for (const day of days) halls.set(day.hallId, [...(halls.get(day.hallId) ?? []), day])
  return halls
}

/** Returns today's reminders, except for halls in which the caller has already made offerings today. */
route('GET JieRi/Remind', ({ me }) => {
  const halls = hallMembers.find({ personId: me.id }).map(({ hallId }) => hallId)
  const midnight = Date.parse(`${dayText(Date.now())}T00:00:00+08:00`)
  return [...byHall(riteDays.find({ ...dueToday(), hallId: oneOf(halls) }))]
    .filter(([hallId]) => !rites.first({ personId: me.id, hallId, createdAt: between(midnight, Infinity) }))
    .flatMap(([hallId, days]) => reminderOf(hallId, days) ?? [])
})

const REMINDER_HOUR = 8
const BATCH_SIZE = 500
/** Sends the reminders in batches, because most halls have one on festivals. */
const remindHalls = delayedJob<string>('rite days: halls', (lastHallId) => {
  const dueDays = riteDays.find(
    { ...dueToday(), hallId: between(`${lastHallId} `, '~') },
    { by: 'hallId', limit: BATCH_SIZE },
  )
  const halls = [...byHall(dueDays)]
  // Some reminders of the last hall may be missing here, so process this hall with the next batch.
  if (dueDays.length === BATCH_SIZE && halls.length > 1) halls.pop()
  for (const [hallId, days] of halls) {
    const reminder = reminderOf(hallId, days)
    if (!reminder) continue
    const hall = reminder.type ? 2 : 1
    for (const { personId } of hallMembers.find({ hallId })) {
      notify(personId, 'kvr', '祭祀提醒', reminder.content)
      pushMessage(personId, '祭祀提醒', reminder.content, { type: '13', hall, id: hallId })
    }
  }
  if (dueDays.length === BATCH_SIZE) remindHalls(halls.at(-1)![0], 0)
})
everyDay('rite days', REMINDER_HOUR, () => remindHalls('', 0))

function requireOwnAltar(id: unknown, me: Parameters<typeof requireMember>[1]) {
  const altarId = String(id)
  const { hallId } = requireAltar(altarId)
  requireMember(hallId, me)
  return { altarId, hallId }
}

route('GET JieRi/queryJieRi', ({ me, data }) => {
  const { altarId } = requireOwnAltar(data.ji_si_tang_id, me)
  const selectedIds = new Set(riteDays.find({ altarId, date: '' }).map(({ day }) => day))
  return festivals.map((festival) => ({
    id: festival.id,
    notice: festival.name,
    type: festival.term ? 0 : 1,
    date1: festivalDate(festival),
    state: selectedIds.has(festival.id) ? 1 : 0,
    background: festival.picture,
  }))
})
route('POST JieRi/updateJieRi', ({ me, data }) => {
  const altar = requireOwnAltar(data.id, me)
  const festival = festivals.find(({ id }) => id === String(data.jieRiId))
  if (!festival) throw new Refusal('没有这个节日')
  const riteDay = { ...altar, day: festival.id, date: '' }
  riteDays.remove(riteDay)
  if (String(data.state) === 'true') riteDays.add(riteDay)
  return new Reply(String(data.state) === 'true' ? '提醒已开启' : '提醒已关闭')
})

route('GET JST/queryJiSiRiRecord', ({ me, data }) => {
  const { altarId } = requireOwnAltar(data.ji_si_tang_id, me)
  return riteDays
    .find({ altarId })
    .filter(({ date }) => date)
    .map(({ date }) => ({ date, remark: '' }))
})
const MAX_DAYS = 50
route('POST JST/addJiSiRi', ({ me, data }) => {
  const { altarId, hallId } = requireOwnAltar(data.ji_si_tang_id, me)
  const date = String(data.date)
  if (!isValidDate(date)) throw new Refusal('请选择正确的日期')
  if (riteDays.first({ altarId, date })) return new Reply('该日期已在提醒中')
  if (riteDays.count({ altarId }) >= MAX_DAYS) throw new Refusal(`最多添加${MAX_DAYS}个日期`)
  addRiteDay(altarId, hallId, date)
  return new Reply('添加成功')
})
route('POST JST/deleteJiSiRi', ({ me, data }) => {
  const { altarId } = requireOwnAltar(data.ji_si_tang_id, me)
  if (isValidDate(String(data.date))) riteDays.remove({ altarId, date: String(data.date) })
  return new Reply('删除成功')
})

/** For members, returns 1 if a reminder for the hall is due today. */
route('GET JieRi/shine', ({ me, data }) => {
  const { hallId } = requireAltar(data.id)
  return membershipIn(hallId, me.id) && riteDays.first({ ...dueToday(), hallId }) ? 1 : 0
})
