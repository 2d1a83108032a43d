/*
 * Tests memorial halls through the requests that phones send, with a clock that the tests control.
 * Every test starts with newly opened backends and three logged-in users, whose phone numbers end
 * in the number passed to `logIn`: `ye` is 12, so 13800000012. `create` and `invite` prepare a
 * hall and its members and check the replies on the way. Where a request would need a purchase or
 * a long history, tests call `holdRite`, `makeRelatives` or the tables directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { people } from '../shared/request/people'
import { removeAllOf } from '../shared/store'
import { openBackends } from '../testing'
import { holdRite } from './offerings'
import { makeRelatives } from './relatives'

type Caller = Awaited<ReturnType<ReturnType<typeof openBackends>['logIn']>>

let backends: ReturnType<typeof openBackends>
let [lin, ye, stranger] = [] as Caller[]
/**
 * The fixed offset keeps the tests independent of the computer's time zone.
 */
const setTime = (time: string) => vi.setSystemTime(new Date(`${time}+08:00`))
beforeEach(async () => {
  // Only these are faked. Other timer functions stay real, so that code which relies on them
  // doesn't stall.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  // The evening before 清明, so that tests can move the clock into a festival.
  setTime('2027-04-04T20:00:00')
  backends = openBackends()
  ;[lin, ye, stranger] = await Promise.all([1, 12, 16].map(backends.logIn))
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

/**
 * The date has no leading zeros, and it is a leap day, which only some years have.
 */
const hall = {
  name: '许曼云',
  wangChen: '2020-2-29',
  sex: 1,
  introduction: '她爱笑。',
  relation: '女儿',
  religion: '',
  wanLian: '春露秋霜,水源木本',
  jiGuan: '江苏省苏州市吴中区',
  address: '江苏省苏州市吴中区',
  spouses: null,
}
const hallsOf = async (caller: Caller) =>
  (await caller.request('qpapi/JST/queryJiSiTangRecord', { userid: '', name: '', type: 0 })).data
const membersOf = async (caller: Caller, id: string) => (await caller.request('qpapi/JST/queryJSTManage', { id })).data
/**
 * Looks the hall up by the default name, so a test that changes the name has to find the id
 * itself.
 */
async function create(caller: Caller, changes = {}): Promise<string> {
  expect(await caller.request('qpapi/JST/registerJiSiTang', { ...hall, ...changes })).toMatchObject({ code: 200 })
  return (await hallsOf(caller)).find(({ name }: { name: string }) => name === hall.name).ji_si_tang_id
}
/**
 * Leaves the guest as a member of the hall. It takes the first invitation of type 12 and expects
 * it to be open, so a new invitation must come before older, answered ones. The second answer
 * checks that an invitation can't be answered twice.
 */
async function invite(caller: Caller, guest: Caller, phone: string, id: string) {
  expect(await caller.request('qpapi/JST/addInviteJST', { phone, id })).toMatchObject({ code: 200 })
  const { data } = await guest.request('qpapi/invite/searchList', {})
  const [invitation] = data.filter(({ type }: { type: number }) => type === 12)
  expect(invitation).toMatchObject({ state: 0, ji_si_tang_id: id, ji_si_tang_name: hall.name })
  const answer = (state: number) =>
    guest.request('qpapi/JST/addJSTUser', { id, userId: '', state, inviteId: invitation.id })
  expect(await answer(1)).toMatchObject({ code: 200 })
  expect(await answer(2)).toMatchObject({ code: 400 })
}

test('a hall is created completely or not at all, and only managers can change it', async () => {
  // The address is missing, 2021 has no February 29, or a spouse has no name.
  const refused = [{ address: '' }, { wangChen: '2021-2-29' }, { spouses: [{ name: '' }] }]
  for (const changes of refused)
    expect(await stranger.request('qpapi/JST/registerJiSiTang', { ...hall, ...changes })).toMatchObject({ code: 400 })
  // '--' is a date whose year, month and day are all empty, which is allowed.
  const spouse = { name: '陆清', wangChen: '--', jiGuan: hall.jiGuan, introduction: '他话不多。' }
  const id = await create(stranger, { spouses: [spouse] })
  // The array must match in length, so this also proves that the three refused attempts left no
  // hall behind.
  expect(await hallsOf(stranger)).toMatchObject([{ name: hall.name, state: 1, isCurrentCt: 1 }])
  expect((await stranger.request('qpapi/JST/queryJiSiTangById', { jiSiTangId: id })).data.spouses).toMatchObject([
    spouse,
  ])

  const change = { ...hall, spouses: [], jstId: id, jstDeadId: id, name: '许云', relation: '孙女' }
  // At first `ye` is no member and can't even read the hall. After the invitation, `ye` is a plain
  // member and still can't change or delete it.
  expect(await ye.request('qpapi/JST/updateJiSiTang', change)).toMatchObject({ msg: '暂无权限！' })
  expect(await ye.request('qpapi/JST/queryJiSiTangById', { jiSiTangId: id })).toMatchObject({ code: 400 })
  await invite(stranger, ye, '13800000012', id)
  expect(await ye.request('qpapi/JST/updateJiSiTang', change)).toMatchObject({ msg: '暂无权限！' })
  expect(await ye.request('qpapi/JST/deleteJiSiTang', { ji_si_tang_id: id })).toMatchObject({ code: 400 })

  // `isMyCT` marks the caller's own row in the member list.
  const membership = (await membersOf(ye, id)).find(({ isMyCT }: { isMyCT: number }) => isMyCT)
  // Members can't make themselves managers. The same request works when the creator sends it.
  expect(await ye.request('qpapi/JST/updateJSTAdmin', { userId: '', id: membership.id, type: 8 })).toMatchObject({
    code: 400,
  })
  await stranger.request('qpapi/JST/updateJSTAdmin', { userId: '', id: membership.id, type: 8 })
  expect(await ye.request('qpapi/JST/updateJiSiTang', change)).toMatchObject({ code: 200 })
  const { data } = await stranger.request('qpapi/JST/queryJiSiTangById', { jiSiTangId: id })
  // `ye` sent '孙女' as the relation, but the creator still sees their own. The name, in contrast,
  // changes for everyone.
  expect(data).toMatchObject({ name: '许云', relation: '女儿' })
})

test('on a festival, all members are reminded in the morning until they have visited the hall', async () => {
  const id = await create(stranger)
  await invite(stranger, ye, '13800000012', id)
  const pushMessages: { title: string; text: string }[] = []
  // Connects a phone without a real socket and collects what is pushed to it.
  backends.app.connect('/phone/inbox', '', 'phone-of-ye', {
    send: (text) => pushMessages.push(JSON.parse(text)),
    ping() {},
    close() {},
  })
  await ye.request('vj/realTimeArea/add', { cid: 'phone-of-ye' })
  const loadReminders = async (caller: Caller) =>
    (await caller.request('qpapi/JieRi/Remind')).data.filter(
      ({ ji_si_tang_id }: { ji_si_tang_id: string }) => ji_si_tang_id === id,
    )
  expect(await loadReminders(ye)).toEqual([])

  // 20:00 plus 13 hours is 09:00 on the next day, the festival. The clock passes the time of the
  // morning reminder on the way.
  await vi.advanceTimersByTimeAsync(13 * 3600_000)
  // Other messages may arrive as well, and some have no `text`, so only those that name the hall
  // are compared.
  expect(pushMessages.filter(({ text }) => text?.includes(hall.name))).toMatchObject([{ title: '祭祀提醒' }])
  expect(await loadReminders(ye)).toMatchObject([{ content: '今天是清明节，为许曼云上一炷香吧', type: 0 }])
  // A member with an open reminder gets 1, and somebody outside the hall gets 0.
  expect(await ye.request('qpapi/JieRi/shine', { id })).toMatchObject({ data: 1 })
  expect(await lin.request('qpapi/JieRi/shine', { id })).toMatchObject({ data: 0 })

  const { id: personId } = people.first({ phone: '13800000012' })!
  // Only the visitor's reminder disappears. The other member still has one.
  holdRite({ altarId: id, hallId: id, personId }, [{ place: 'incense', name: '清香', icon: '', count: 1, hours: 1 }])
  expect(await loadReminders(ye)).toEqual([])
  expect(await loadReminders(stranger)).toHaveLength(1)

  const { data: days } = await ye.request('qpapi/JieRi/queryJieRi', { ji_si_tang_id: id })
  const { id: jieRiId } = days.find(({ notice }: { notice: string }) => notice === '清明节')
  // The switch belongs to the hall, not to the member: `ye` turns the festival off, and the
  // reminder of `stranger` disappears.
  await ye.request('qpapi/JieRi/updateJieRi', { id, jieRiId, state: false })
  expect(await loadReminders(stranger)).toEqual([])
  expect(await lin.request('qpapi/JieRi/updateJieRi', { id, jieRiId, state: true })).toMatchObject({ code: 400 })
})

test('a hall reminds of the death day, also after the date was corrected', async () => {
  const id = await create(stranger)
  const loadDays = async () => {
    const { data } = await stranger.request('qpapi/JST/queryJiSiRiRecord', { ji_si_tang_id: id, type: 1, id: 14 })
    return data.map(({ date }: { date: string }) => date)
  }
  // Sends the complete hall again with another date, as the form on the phone does, and returns
  // the days that are listed afterwards.
  const daysAfter = async (wangChen: string) => {
    await stranger.request('qpapi/JST/updateJiSiTang', { ...hall, spouses: [], jstId: id, jstDeadId: id, wangChen })
    return loadDays()
  }
  expect(await loadDays()).toEqual(['2020-02-29'])
  expect(await daysAfter('2020-5-3')).toEqual(['2020-05-03'])
  // An incomplete date removes the day, and the next complete one brings it back.
  expect(await daysAfter('2020-5-')).toEqual([])
  expect(await daysAfter('2020-5-4')).toEqual(['2020-05-04'])
  // Members who have removed the reminder don't get another one.
  await stranger.request('qpapi/JST/deleteJiSiRi', { ji_si_tang_id: id, date: '2020-05-04', type: 1 })
  expect(await daysAfter('2020-5-5')).toEqual([])
})

test("a family's own day repeats every year, and is listed once", async () => {
  const id = await create(stranger, { wangChen: '--' })
  const add = (date: string) => stranger.request('qpapi/JST/addJiSiRi', { ji_si_tang_id: id, date, type: 1 })
  expect(await add('2021-02-29')).toMatchObject({ code: 400 })
  // The requests run at the same time, to check that equal dates are stored once even then. The
  // date in 2028 is a different one and gets its own entry.
  await Promise.all([add('2020-05-01'), add('2020-05-01'), add('2028-05-01')])
  await add('2024-02-29')
  const { data } = await stranger.request('qpapi/JST/queryJiSiRiRecord', { ji_si_tang_id: id, type: 1, id: 14 })
  expect(data).toMatchObject([{ date: '2020-05-01' }, { date: '2028-05-01' }, { date: '2024-02-29' }])
  const loadReminders = []
  // The clock may also jump back, as only the day matters here.
  for (const day of ['2027-05-01', '2027-02-28', '2027-03-01', '2028-02-28', '2028-02-29']) {
    setTime(`${day}T09:00:00`)
    loadReminders.push((await stranger.request('qpapi/JieRi/Remind')).data.length)
  }
  // May 1 is stored for two years but gives one reminder. The leap day is remembered on February
  // 28 in 2027, not on March 1. In 2028, which has a February 29, it is remembered only on that
  // day.
  expect(loadReminders).toEqual([1, 1, 0, 0, 1])
})

test("a spouse's death day has its own reminder, which names the spouse", async () => {
  const spouse = { name: '陆清', wangChen: '2001-5-1', jiGuan: hall.jiGuan, introduction: '他话不多。' }
  // Both died on a May 1, so one reminder has to name both.
  const id = await create(stranger, { wangChen: '2020-5-1', spouses: [spouse] })
  const remindersOn = async (day: string) => {
    setTime(`${day}T09:00:00`)
    const { data } = await stranger.request('qpapi/JieRi/Remind')
    return data.map(({ content }: { content: string }) => content)
  }
  expect(await remindersOn('2027-05-01')).toEqual(['今天是许曼云、陆清的祭祀日，上一炷香吧'])
  const { spouses } = (await stranger.request('qpapi/JST/queryJiSiTangById', { jiSiTangId: id })).data
  // The id shows that this is the existing spouse with a new date, not another spouse.
  const moved = [{ ...spouse, id: spouses[0].id, wangChen: '2001-5-3' }]
  // Repeats the hall's own date, because the default in `hall` would move that death day to
  // February 29.
  const change = { ...hall, wangChen: '2020-5-1', jstId: id, jstDeadId: id, spouses: moved }
  expect(await stranger.request('qpapi/JST/updateJiSiTang', change)).toMatchObject({ code: 200 })
  expect(await remindersOn('2027-05-01')).toEqual(['今天是许曼云的祭祀日，上一炷香吧'])
  expect(await remindersOn('2027-05-03')).toEqual(['今天是陆清的祭祀日，上一炷香吧'])
  // Deleting the spouse must also end the reminder.
  await stranger.request('qpapi/JST/deleteJSTSpouseById', { id: spouses[0].id })
  expect(await remindersOn('2027-05-03')).toEqual([])
  // In 2030, 清明 is also 上巳节.
  expect(await remindersOn('2030-04-05')).toEqual(['今天是清明节，为许曼云上一炷香吧'])
})

test('a removed member stays outside as a relative, and their eulogies are hidden', async () => {
  const id = await create(stranger)
  await invite(stranger, ye, '13800000012', id)
  const [personId, relativeId] = ['13800000012', '13800000016'].map((phone) => people.first({ phone })!.id)
  // Being a relative of a member must not give access to the hall.
  makeRelatives(personId, relativeId)
  const offering = { place: 'candle', name: '红烛', icon: '', count: 1, hours: 1 } as const
  // The made-up order id lets `ye` write a eulogy for this rite without paying for an order.
  holdRite({ altarId: id, hallId: id, personId, orderId: 'order' }, [offering])
  const write = (message: string) => ye.request('qpapi/JST/updateJiYu', { orderId: 'order', message })
  const loadRites = async (caller: Caller) => (await caller.request('qpapi/JST/QueryJiSiJiLu', { id })).data
  await write('活该')
  expect(await loadRites(stranger)).toMatchObject([{ message: '活该' }])

  const membership = (await membersOf(ye, id)).find(({ isMyCT }: { isMyCT: number }) => isMyCT)
  expect(await stranger.request('qpapi/JST/deleteJSTManage', { id: membership.id })).toMatchObject({ code: 200 })
  // The rite stays in the list, but without the name and the eulogy of the removed member.
  expect(await loadRites(stranger)).toMatchObject([{ item: '一位亲友 敬献红烛', message: '' }])
  expect(await ye.request('qpapi/JST/queryJSTSacrifice', { jstId: id })).toMatchObject({ code: 400 })
  expect(await write('还是活该')).toMatchObject({ code: 400 })
  await invite(stranger, ye, '13800000012', id)
  // The eulogy was only hidden. It is back once the writer is a member again, and the refused
  // second text hasn't replaced it.
  expect(await loadRites(ye)).toMatchObject([{ message: '活该' }])

  const [{ id: secondMembership }] = (await membersOf(ye, id)).filter(({ isMyCT }: { isMyCT: number }) => isMyCT)
  await stranger.request('qpapi/JST/deleteJSTManage', { id: secondMembership })
  // Removes the writer's data while they are outside the hall. The rite must still be listed, with
  // an empty message.
  removeAllOf(personId)
  expect(await loadRites(stranger)).toMatchObject([{ message: '' }])
})

test('all other members are told when a hall is deleted', async () => {
  const id = await create(stranger)
  await invite(stranger, ye, '13800000012', id)
  await stranger.request('qpapi/JST/deleteJiSiTang', { ji_si_tang_id: id })
  // Searching the whole response as text keeps the test independent of its structure.
  const noticesOf = async (caller: Caller) => JSON.stringify((await caller.request('qpapi/message/searchByMid')).data)
  expect(await noticesOf(ye)).toContain('删除了许曼云的怀恩堂')
  expect(await noticesOf(stranger)).not.toContain('删除了')
})

test('when the creator deletes the account, the next member gets the hall', async () => {
  const id = await create(stranger)
  await invite(stranger, ye, '13800000012', id)
  await stranger.request('vj/logout', { cancel: 1 })
  // A list with exactly one row shows that the creator is gone. The new owner has type 9, while
  // managers have type 8.
  expect(await membersOf(ye, id)).toMatchObject([{ type: 9, isMyCT: 1 }])
})

test('a user can be invited again after the first inviter has left the hall', async () => {
  const id = await create(stranger)
  await invite(stranger, ye, '13800000012', id)
  const membership = (await membersOf(ye, id)).find(({ isMyCT }: { isMyCT: number }) => isMyCT)
  // Only now can `ye` invite others, before leaving the hall.
  await stranger.request('qpapi/JST/updateJSTAdmin', { userId: '', id: membership.id, type: 8 })
  const unknownPhone = '13700000098'
  // One number belongs to a user, the other to nobody yet. Both invitations are still unanswered
  // when `ye` leaves.
  for (const phone of ['13800000001', unknownPhone]) await ye.request('qpapi/JST/addInviteJST', { phone, id })
  await ye.request('qpapi/JST/endJST', { id })
  await invite(stranger, lin, '13800000001', id)

  // An invitation by SMS is only delivered when somebody registers with the phone number.
  await stranger.request('qpapi/JST/addInviteJST', { phone: unknownPhone, id })
  const { id: newUserId, phone } = people.first({ phone: '13800000012' })!
  // Giving the number to `ye` for one request replaces a registration. The old number is restored
  // before the check, so a failure doesn't affect it.
  people.change(newUserId, { phone: unknownPhone })
  const { data } = await ye.request('qpapi/invite/searchList', {})
  people.change(newUserId, { phone })
  // The invitation must come from `stranger`, not from `ye`, who has left.
  expect(data[0]).toMatchObject({ ji_si_tang_id: id, state: 0, userId: stranger.map.xwUserId })
})

test("a member who leaves and joins again and again notifies the hall's creator once", async () => {
  const id = await create(ye)
  await ye.request('vj/realTimeArea/add', { cid: 'phone-of-ye' })
  const { frames } = backends.open('phone/inbox', '', 'phone-of-ye')
  for (let count = 0; count < 3; count++) {
    await invite(ye, stranger, '13800000016', id)
    await stranger.request('qpapi/JST/endJST', { id })
  }
  // The array must have exactly one entry, so neither the later joins nor the departures may send
  // anything.
  expect(frames).toMatchObject([{ text: expect.stringContaining('已加入') }])
})

test('a user who invites somebody to several halls notifies them once, until they have seen the invitation', async () => {
  await stranger.request('vj/realTimeArea/add', { cid: 'phone-of-stranger' })
  const { frames } = backends.open('phone/inbox', '', 'phone-of-stranger')
  // Doesn't use `create`, as that only finds halls with the default name.
  const inviteToNewHall = async (name: string) => {
    await ye.request('qpapi/JST/registerJiSiTang', { ...hall, name })
    const { ji_si_tang_id: id } = (await hallsOf(ye)).find((one: { name: string }) => one.name === name)
    expect(await ye.request('qpapi/JST/addInviteJST', { phone: '13800000016', id })).toMatchObject({ code: 200 })
  }
  for (const name of ['甲', '乙', '丙']) await inviteToNewHall(name)
  // The invitations to 乙 and 丙 stay silent while the one to 甲 is unseen.
  expect(frames).toMatchObject([{ text: expect.stringContaining('甲') }])
  const { data } = await stranger.request('qpapi/invite/searchList', {})
  // Marks one invitation as seen, which is enough for the next one to notify again.
  await stranger.request('qpapi/invite/updateList', { id: JSON.stringify([data[0].id]) })
  await inviteToNewHall('丁')
  // The `over` frame for the earlier message comes first, then the new message about 丁.
  expect(frames.slice(1)).toMatchObject([{ kind: 'over' }, { text: expect.stringContaining('丁') }])
})
