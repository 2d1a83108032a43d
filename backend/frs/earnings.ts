/*
 * Lists, month by month, the users whom the caller invited and the coins the caller received. Both
 * routes require a month and return one page with the total for that month.
 */
import type { IncomeRecord, ShareRecord } from 'contract/frs/earnings'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { people } from '../shared/request/people'
import { between } from '../shared/store'
import { monthOf, timeText } from '../shared/time/times'
import { coins } from './checkout'

const { route } = area('frs')

function validMonth({ createDate }: Data): string {
  // Checks the form but not the range: '2025-7' is refused, while '2025-13' passes.
  if (!/^\d{4}-\d\d$/.test(String(createDate))) throw new Refusal('请选择月份')
  return createDate
}

route('GET vaxirecordshare/page', ({ me, data }) => {
  // `monthOf` gives the two limits of the month, which are compared with the time when the invited
  // user joined.
  const invitedUsers = { invitedBy: me.id, createdAt: between(...monthOf(validMonth(data))) }
  const list = people
    .find(invitedUsers, { newest: true, ...pagination(data) })
    .map(({ nickname, createdAt }): ShareRecord => ({
      name: `邀请${nickname}加入`,
      createDate: timeText(createdAt),
    }))
  return { list, total: people.count(invitedUsers) }
})
route('GET vaxirecordincome/page', ({ me, data }) => {
  // 'in' restricts the bills to incoming amounts. They are stored in hundredths, so 1250 is shown
  // as 12.5.
  const { rows, total } = coins.bills(me.id, validMonth(data), ['in'], pagination(data))
  const list = rows.map(({ text, cents, createdAt }): IncomeRecord => ({
    name: text,
    num: cents / 100,
    createDate: timeText(createdAt),
  }))
  return { list, total }
})
