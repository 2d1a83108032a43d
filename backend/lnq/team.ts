/*
 * Shows matchmakers the people they have invited, as pages of members and as counts for today,
 * this month and in total. Both routes first check that the caller is a matchmaker and then search
 * people by `invitedBy`.
 */
import type { TeamMember } from 'contract/lnq/matchmakers'
import { roles } from '../shared/person/roles'
import { area, pagination } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { between, oneOf } from '../shared/store'
import { dayText, monthOf, timeText } from '../shared/time/times'
import { requireMatchmaker } from './clientele'
import { profileOf, publicProfile } from './profiles'

const { route } = area('lnq')

const [USERS, MATCHMAKERS] = [1, 3]
/** Lists the users whom the caller has invited. */
route('POST team/myTeam', ({ me, data }) => {
  requireMatchmaker(me)
  const kind = Number(data.partnerType)
  // Kind 1 sets no condition on the id, so invited matchmakers are listed there too. Kind 3
  // narrows the list to matchmakers, and other kinds get an empty list of ids.
  const match = {
    invitedBy: me.id,
    id: kind === USERS ? undefined : oneOf(kind === MATCHMAKERS ? roles.all('matchmaker') : []),
  }
  const rows = people.find(match, { newest: true, ...pagination(data) })
  return { records: rows.map(memberOf), total: people.count(match) }
})
/** Leaves out gender and region of users who haven't filled in their dating profile. */
function memberOf({ id, createdAt }: Person): TeamMember {
  const profile = profileOf(id)
  const { userId, headImage, gender, nickName, regName } = publicProfile(profile)
  const member = { userId, headImage, nickName, createDate: timeText(createdAt).slice(0, 16) }
  return profile.infoInit ? { ...member, gender, regName } : member
}

const DAY = 24 * 3600_000
route('POST team/userCount', ({ me }) => {
  requireMatchmaker(me)
  const today = dayText(Date.now())
  const countBetween = (from: number, to: number) => people.count({ invitedBy: me.id, createdAt: between(from, to) })
  // The day starts at midnight in UTC+8, which is 16:00 UTC of the day before, whatever time zone
  // the server uses. This offset is fixed, so adding `DAY` reaches the next midnight.
  const dayStart = Date.parse(`${today}T00:00:00+08:00`)
  return {
    today: countBetween(dayStart, dayStart + DAY - 1),
    month: countBetween(...monthOf(today.slice(0, 7))),
    total: people.count({ invitedBy: me.id }),
  }
})
