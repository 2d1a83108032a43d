import type { TeamMember } from 'contract/lnq/matchmakers'
import { roles } from '../shared/person/roles'
import { area, pagination } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { between, oneOf } from '../shared/store'
import { dayText, monthOf, timeText } from '../shared/time/times'
import { requireMatchmaker } from './clientele'
import { profileOf, seen } from './profiles'

const { route } = area('lnq')

const [USERS, MATCHMAKERS] = [1, 3]
/** Users whom the caller has invited. Agents and brand officers belong to other mini-apps. */
route('POST team/myTeam', ({ me, data }) => {
  requireMatchmaker(me)
  const kind = Number(data.partnerType)
  const brought = {
    invitedBy: me.id,
    id: kind === USERS ? undefined : oneOf(kind === MATCHMAKERS ? roles.all('matchmaker') : []),
  }
  const rows = people.find(brought, { newest: true, ...pagination(data) })
  return { records: rows.map(memberOf), total: people.count(brought) }
})
/**
 * Returns the data of an invited user. Leaves out gender and region if they haven't completed the form for new users.
 */
function memberOf({ id, createdAt }: Person): TeamMember {
  const profile = profileOf(id)
  const { userId, headImage, gender, nickName, regName } = seen(profile)
  const known = { userId, headImage, nickName, createDate: timeText(createdAt).slice(0, 16) }
  return profile.infoInit ? { ...known, gender, regName } : known
}

const DAY = 24 * 3600_000
route('POST team/userCount', ({ me }) => {
  requireMatchmaker(me)
  const today = dayText(Date.now())
  const since = (from: number, to: number) => people.count({ invitedBy: me.id, createdAt: between(from, to) })
  const morning = Date.parse(`${today}T00:00:00+08:00`)
  return {
    today: since(morning, morning + DAY - 1),
    month: since(...monthOf(today.slice(0, 7))),
    total: people.count({ invitedBy: me.id }),
  }
})
