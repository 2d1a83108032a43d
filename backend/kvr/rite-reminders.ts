/*
 * Builds the texts that remind members of today's rite days and delivers them in two ways. The
 * route answers the caller's own request for the halls they belong to, while a daily job notifies
 * the members of all halls with a due day. Both select rows with dueToday, group them with byHall
 * and turn each group into one text with reminderOf, so a hall yields at most one reminder. The
 * job calls itself again with the last hall id it has handled until a batch is no longer full.
 */
import type { RiteReminder } from 'contract/kvr/almanac'
import { area } from '../shared/request/area'
import { between, oneOf } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { delayedJob, everyDay } from '../shared/time/jobs'
import { dayText } from '../shared/time/times'
import { findAltar, requireAltar } from './altars'
import { festivals, OWN_DAY } from './festivals'
import { hallMembers } from './members'
import { rites } from './offerings'
import { dueToday, riteDays, type RiteDay } from './rite-days'
import { spouses } from './spouses'

const { route } = area('kvr')

const MAX_NAMES = 3
/**
 * For a spouse's day, the name comes from the spouse instead of the altar. The result is undefined
 * if the record is gone, and reminderOf then leaves the name out.
 */
function nameOf({ altarId, hallId, spouseId }: RiteDay): string | undefined {
  if (spouseId) return spouses.get(spouseId)?.name
  const altar = findAltar(altarId)
  // The shared altar of an ancestral hall is for all ancestors.
  return altar?.kind === 'ancestral' && altarId === hallId ? `${altar.name}氏祖先` : altar?.name
}
function reminderOf(hallId: string, days: RiteDay[]): RiteReminder | undefined {
  // One deceased can have two days due at once, such as a festival and a death day. The key keeps
  // the name from appearing twice.
  const daysByDeceased = new Map(days.map((day) => [day.spouseId ?? day.altarId, day]))
  const names = [...daysByDeceased.values()].flatMap((day) => nameOf(day) ?? [])
  if (!names.length) return undefined
  const festival = festivals.find(({ id }) => days.some(({ day }) => day === id))
  // The number counts all names, not the remaining ones: five names give the first three and
  // "等5位先人".
  const deceased = names.slice(0, MAX_NAMES).join('、') + (names.length > MAX_NAMES ? `等${names.length}位先人` : '')
  return {
    content: festival ? `今天是${festival.name}，为${deceased}上一炷香吧` : `今天是${deceased}的祭祀日，上一炷香吧`,
    img: festival ? festival.picture : OWN_DAY,
    type: requireAltar(hallId).kind === 'ancestral' ? 1 : 0,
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
  // Without the explicit offset, the string would be parsed in the server's own time zone.
  const midnight = Date.parse(`${dayText(Date.now())}T00:00:00+08:00`)
  return [...byHall(riteDays.find({ ...dueToday(), hallId: oneOf(halls) }))]
    .filter(([hallId]) => !rites.first({ personId: me.id, hallId, createdAt: between(midnight, Infinity) }))
    .flatMap(([hallId, days]) => reminderOf(hallId, days) ?? [])
})

const REMINDER_HOUR = 8
const BATCH_SIZE = 500
/** Sends the reminders in batches, because most halls have one on festivals. */
const remindHalls = delayedJob<string>('rite days: halls', (lastHallId) => {
  // A space sorts before other printable characters, so the lower bound lies just above the last
  // hall id. This skips the finished hall but no later one.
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
    // Notices number the kinds of halls differently from reminders: 2 and 1 here stand for type 1
    // and 0.
    const hall = reminder.type ? 2 : 1
    for (const { personId } of hallMembers.find({ hallId }))
      notify(personId, 'kvr', '祭祀提醒', reminder.content, { opens: { type: '13', hall, id: hallId } })
  }
  // A full batch may have more behind it. If halls A, B and C were loaded and C was dropped, the
  // next run starts after B and loads C completely.
  if (dueDays.length === BATCH_SIZE) remindHalls(halls.at(-1)![0], 0)
})
everyDay('rite days', REMINDER_HOUR, () => remindHalls('', 0))
