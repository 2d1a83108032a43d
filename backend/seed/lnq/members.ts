/*
 * Gives two test users memberships of different length and books coin entries for three users, so
 * that lists and balances have something to show. A negative number takes coins away.
 */
import { addMembership } from '../../lnq/membership'
import { coins } from '../../lnq/orders'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'

const DAY = 86_400_000

seed(() => {
  addMembership(seededPerson(1).id, 3, 200 * DAY)
  // Ends soon, so that the app shows a reminder.
  addMembership(seededPerson(2).id, 1, 5 * DAY)
})

seed(() => {
  const coinEntries: [person: number, coins: number, text: string][] = [
    [1, 2000, '活动奖励'],
    [1, 300, '邀请好友注册'],
    [1, -120, '赠送礼物'],
    [2, 500, '活动奖励'],
    [14, 12000, '活动奖励'],
  ]
  // Entries are listed oldest first, 20 hours apart: the first of five is 100 hours old, the last
  // 20.
  coinEntries.forEach(([person, number, text], index) =>
    coins.add(seededPerson(person).id, number, text, {
      createdAt: Date.now() - (coinEntries.length - index) * 20 * 3_600_000,
    }),
  )
})
