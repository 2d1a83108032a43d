import { splitDate } from 'records/kvr/death-date'
import { area, Refusal, Reply } from '../shared/request/area'
import { between, oneOf, table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { festivalDate, festivalOn, festivals } from './festivals'
import { requireAltar } from './altars'
import { membershipIn, requireMember, onHallDeletion } from './members'

const { route } = area('kvr')

/** A day of the year on which the members of a hall are reminded to make offerings. */
export interface RiteDay extends Row {
  altarId: string
  hallId: string
  /** Id of a festival, or a date such as "04-05". */
  day: string
  /** The reminders start on this date. Empty for festivals. */
  date: string
  /** Set if this is the death day of a spouse. */
  spouseId: string | null
}
export const riteDays = table<RiteDay>('rite_days', 'altarId', 'hallId', 'day')
onHallDeletion((hallId) => riteDays.remove({ hallId }))

const DEFAULT_FESTIVALS = ['除夕', '清明节', '中元节']
export function addDefaultDays(hallId: string) {
  for (const { id, name } of festivals)
    if (DEFAULT_FESTIVALS.includes(name)) riteDays.add({ altarId: hallId, hallId, day: id, date: '', spouseId: null })
}
const addRiteDay = (whose: Pick<RiteDay, 'altarId' | 'hallId' | 'spouseId'>, date: string) =>
  riteDays.add({ ...whose, day: date.slice(5), date })

/** Removes the reminders of an altar or, with `spouseId`, only those of a spouse. */
export const removeRiteDays = (altarId: string, spouseId?: string) => void riteDays.remove({ altarId, spouseId })

const isValidDate = (date: string) => /^\d{4}-\d\d-\d\d$/.test(date) && new Date(date).toJSON()?.slice(0, 10) === date

/** Converts "1998-7-3" to "1998-07-03". Returns an empty string if a part is missing. */
function completeDate(death: string): string {
  const [year, month, day] = splitDate(death)
  const date = [year.padStart(4, '0'), month.padStart(2, '0'), day.padStart(2, '0')].join('-')
  return Number(year) && isValidDate(date) ? date : ''
}
/** Adds a reminder for the death day. With `oldDeath`, moves the earlier one, unless a member has removed it. */
export function addDeathDay(
  { altarId, hallId, spouseId = null }: { altarId: string; hallId: string; spouseId?: string | null },
  death: string,
  oldDeath = '',
) {
  const [date, oldDate] = [completeDate(death), completeDate(oldDeath)]
  if (date === oldDate) return
  const wasRemoved = oldDate && !riteDays.remove({ altarId, spouseId, date: oldDate })
  if (date && !wasRemoved && !riteDays.first({ altarId, spouseId, date }))
    addRiteDay({ altarId, hallId, spouseId }, date)
}

/** Returns a filter for the reminders that are due today. */
export function dueToday() {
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
  const riteDay = { ...altar, day: festival.id, date: '', spouseId: null }
  riteDays.remove(riteDay)
  if (String(data.state) === 'true') riteDays.add(riteDay)
  return new Reply(String(data.state) === 'true' ? '已为全家开启提醒' : '已为全家关闭提醒')
})

route('GET JST/queryJiSiRiRecord', ({ me, data }) => {
  const { altarId } = requireOwnAltar(data.ji_si_tang_id, me)
  const dates = new Set(riteDays.find({ altarId }).map(({ date }) => date))
  return [...dates].filter(Boolean).map((date) => ({ date, remark: '' }))
})
const MAX_DAYS = 50
route('POST JST/addJiSiRi', ({ me, data }) => {
  const { altarId, hallId } = requireOwnAltar(data.ji_si_tang_id, me)
  const date = String(data.date)
  if (!isValidDate(date)) throw new Refusal('请选择正确的日期')
  if (riteDays.first({ altarId, date })) return new Reply('该日期已在提醒中')
  if (riteDays.count({ altarId }) >= MAX_DAYS) throw new Refusal(`最多添加${MAX_DAYS}个日期`)
  addRiteDay({ altarId, hallId, spouseId: null }, date)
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
