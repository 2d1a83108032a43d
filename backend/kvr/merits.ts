/*
 * Counts the users that somebody has invited and derives a title, the distance to the next title
 * and a list of badges from that number. Nothing derived is stored: the count comes from the
 * `invitedBy` values at each call.
 */
import type { MeritBadge } from 'contract/kvr/settings'
import { area } from '../shared/request/area'
import { people } from '../shared/request/people'

const { route } = area('kvr')

/** Titles that users get for inviting others. `friends` is the required number of invited users. */
const titles = [
  { name: '孝心初燃', friends: 1 },
  { name: '孝道传家', friends: 3 },
  { name: '睦族和亲', friends: 6 },
  { name: '积善之家', friends: 10 },
  { name: '德泽绵长', friends: 20 },
]
const countInvited = (personId: string) => people.count({ invitedBy: personId })

export function titleOf(personId: string): string {
  const invitedCount = countInvited(personId)
  // Relies on ascending `friends` in the list. With 4 invited users, 3 is the last value reached,
  // so the title is 孝道传家. With none, the fallback applies.
  return titles.findLast(({ friends }) => friends <= invitedCount)?.name ?? '孝道传家者'
}

route('GET userTask/requiredInvitesCount', ({ me }) => {
  const userAgentCount = countInvited(me.id)
  // With 4 invited users, the first higher value is 6, so 2 are missing. After the highest title
  // nothing is found and the answer is 0.
  const next = titles.find(({ friends }) => friends > userAgentCount)
  return { requiredInvites: next ? next.friends - userAgentCount : 0, userAgentCount }
})
route('GET userTask/getUserBadges', ({ me }) => {
  const invitedCount = countInvited(me.id)
  return titles.map(({ name, friends }, index): MeritBadge => ({
    name,
    faGuang: friends <= invitedCount ? 1 : 0,
    popupImageUrl: `/seed/merits/${index + 1}.png`,
  }))
})
