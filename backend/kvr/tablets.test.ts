/*
 * Tests the tablets of a family hall through the requests an app would send: adding, changing,
 * reading and deleting them, with their spouses and reminders. `hallOf` logs in a person and finds
 * the hall, and its helpers load the wall anew on each call, so that every check sees the stored
 * state. The people at the three positions stand for a manager, a plain member and someone without
 * access.
 */
import { expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

const backends = openBackends()
const CREATOR = 1
const MEMBER = 12
const STRANGER = 16

const texts = { addr: '江苏省苏州市', wanLian: '上,下', introduction: '一生勤俭', death: '1990--' }
const form = {
  name: '林启安',
  ...texts,
  spouseName: '周氏',
  spouseDate: '--',
  spouseArr: '苏州',
  spouseIntroduction: '贤',
}

/** Logs in a test user, and returns the Lin family's hall as this user sees it. */
async function hallOf(position: number) {
  // The person asked for may not be the creator, but the creator does the search, so every caller
  // gets the same hall id.
  const person = await backends.logIn(position)
  const creator = await backends.logIn(CREATOR)
  const { data: halls } = await creator.request('qpapi/ct/queryCondition', { condition: '林', type: 0, state: 1 })
  const ctId = halls[0].ciTangId as string
  // Falls back to an empty list when the answer carries no data, so `findTablet` then returns
  // undefined instead of failing.
  const loadTablets = async () => (await person.request('qpapi/ct/queryDeadCT', { id: ctId })).data ?? []
  const findTablet = async (name: string) =>
    (await loadTablets()).find((tablet: { name: string }) => tablet.name === name)
  return { ...person, ctId, loadTablets, findTablet }
}

test('a tablet is one generation below its father, with its own children', async () => {
  const hall = await hallOf(CREATOR)
  const father = await hall.findTablet('林承业')
  // The father is in generation 4, so only 5 is accepted for his child.
  const child = { ...form, ctId: hall.ctId, seniority: 5, elderId: father.id }
  const before = (await hall.loadTablets()).length

  // With generation 4 the father would have to be in generation 3, so the lookup finds nobody.
  expect(await hall.request('qpapi/ct/saveDead', { ...child, seniority: 4 })).toMatchObject({
    code: 400,
    msg: '请选择父辈',
  })
  // February has no 30th day, so the date is refused although its form is right.
  expect(await hall.request('qpapi/ct/saveDead', { ...child, death: '1990-2-30' })).toMatchObject({ code: 400 })
  for (const _ of ['one', 'another of the same name'])
    expect(await hall.request('qpapi/ct/saveDead', child)).toMatchObject({ code: 200 })

  const loadTablets = await hall.loadTablets()
  expect(loadTablets).toHaveLength(before + 2)
  const generations = loadTablets.map(({ seniority }: { seniority: number }) => seniority)
  // `toSorted` without a comparator compares as text, which equals the order of numbers as long as
  // the generations stay below 10.
  expect(generations).toEqual(generations.toSorted())
  const added = await hall.findTablet('林启安')
  expect(added).toMatchObject({ seniority: 5, elderId: father.id, wangChen: '1990--' })
  const { data } = await hall.request('qpapi/ct/queryDeadDetails', { id: added.id })
  // Only the first slot of the form has a name, so one spouse is stored and the second slot is
  // skipped.
  expect(data).toMatchObject({ elderName: '林承业', jstSpouseList: [{ name: '周氏', wangChen: '--' }] })
})

test('a changed tablet keeps its place, and its spouses are updated and added', async () => {
  const hall = await hallOf(CREATOR)
  const tablet = await hall.findTablet('林启文')
  const spouses = async () =>
    (await hall.request('qpapi/ct/queryDeadDetails', { id: tablet.id })).data.jstSpouseList as {
      id: string
      name: string
    }[]
  const [{ id: spouseId }] = await spouses()
  // Sends a wrong generation and father on purpose: a change must ignore both. The first spouse
  // has an id and is renamed, the second has an empty one and is added.
  const edit = {
    ...texts,
    name: '林启文',
    id: tablet.id,
    ctId: hall.ctId,
    seniority: 1,
    elderId: 0,
    spouseId,
    spouseName: '周慧茹',
    spouseId1: '',
    spouseName1: '许氏',
  }
  expect(await hall.request('qpapi/ct/updateDead', edit)).toMatchObject({ code: 200 })
  expect(await hall.findTablet('林启文')).toMatchObject({
    seniority: 5,
    elderId: tablet.elderId,
    introduction: '一生勤俭',
  })
  expect((await spouses()).map(({ name }) => name)).toEqual(['周慧茹', '许氏'])
  // A third spouse is refused, for example if two phones each add one at the same time.
  expect(await hall.request('qpapi/ct/updateDead', { ...edit, spouseName1: '何氏' })).toMatchObject({ code: 400 })
  // Two spouses were stored already, which reaches the limit, so the refused form has added
  // nothing.
  expect(await spouses()).toHaveLength(2)

  const member = await backends.logIn(MEMBER)
  // Being a member is enough to read but not to delete, so the same request is refused here and
  // succeeds for the creator below.
  expect(await member.request('qpapi/JST/deleteJSTSpouseById', { id: spouseId })).toMatchObject({ code: 400 })
  expect(await hall.request('qpapi/JST/deleteJSTSpouseById', { id: spouseId })).toMatchObject({ code: 200 })
  expect((await spouses()).map(({ name }) => name)).toEqual(['许氏'])
})

test('members can read tablets and managers can change them; a deleted tablet keeps its descendants', async () => {
  const hall = await hallOf(CREATOR)
  const father = await hall.findTablet('林承业')
  const member = await hallOf(MEMBER)
  expect(await member.loadTablets()).not.toHaveLength(0)
  const ids = { ctId: hall.ctId, id: father.id }
  const refused = { code: 400, msg: '暂无权限！' }
  // The rights are checked before the form, so the message is about permission even though `ids`
  // makes no valid new tablet.
  expect(await member.request('qpapi/ct/saveDead', { ...form, ...ids, seniority: 1 })).toMatchObject(refused)
  expect(await member.request('qpapi/ct/updateDead', { ...form, ...ids })).toMatchObject(refused)
  expect(await member.request('qpapi/ct/deleteBrand', ids)).toMatchObject(refused)

  const stranger = await backends.logIn(STRANGER)
  // Reading needs access to the hall as well, whether the request names the hall or one of its
  // tablets.
  expect((await stranger.request('qpapi/ct/queryDeadCT', { id: hall.ctId })).code).toBe(400)
  expect((await stranger.request('qpapi/ct/queryDeadDetails', { id: father.id })).code).toBe(400)
  expect((await stranger.request('qpapi/JST/querySacrifice', { ctId: hall.ctId, pwId: father.id })).code).toBe(400)

  // This father still has children on the wall, so even a manager is refused; a tablet without
  // children can go.
  expect(await hall.request('qpapi/ct/deleteBrand', ids)).toMatchObject({ code: 400, msg: '请先删除该牌位的子女牌位' })
  const leaf = await hall.findTablet('林启明')
  expect(await hall.request('qpapi/ct/deleteBrand', { ctId: hall.ctId, id: leaf.id })).toMatchObject({ code: 200 })
  expect(await hall.findTablet('林启明')).toBeUndefined()
})

test('a tablet has a reminder for its death day, also after the date was corrected', async () => {
  const hall = await hallOf(CREATOR)
  const tablet = { ...form, ctId: hall.ctId, name: '林忌日', seniority: 1, elderId: 0, death: '1990-4-5' }
  await hall.request('qpapi/ct/saveDead', tablet)
  const { id } = await hall.findTablet('林忌日')
  const loadDays = async () => (await hall.request('qpapi/JST/queryJiSiRiRecord', { ji_si_tang_id: id })).data
  // An array must match in length too, so this proves there is exactly one reminder. The spouse's
  // date `--` has added none.
  expect(await loadDays()).toMatchObject([{ date: '1990-04-05' }])
  // The name is emptied because the form has no spouse id and would otherwise add a second 周氏. The
  // single entry expected afterwards shows that the old reminder is gone.
  await hall.request('qpapi/ct/updateDead', { ...tablet, id, spouseName: '', death: '1990-4-6' })
  expect(await loadDays()).toMatchObject([{ date: '1990-04-06' }])
})

test('a hall is no longer highlighted for a deleted tablet', async () => {
  // Only `Date` is faked, so real timers go on working while the requests run.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-01T10:00:00+08:00') })
  const hall = await hallOf(CREATOR)
  const glows = async () => (await hall.request('qpapi/JieRi/shine', { id: hall.ctId })).data
  // The wall is sorted by generation, so its last tablet is in the youngest one. It has no
  // children and can be deleted below.
  const { id } = (await hall.loadTablets()).at(-1)
  // Exactly one year before the faked day, so the reminder is due today.
  await hall.request('qpapi/JST/addJiSiRi', { ji_si_tang_id: id, date: '2026-03-01', type: 1 })
  expect(await glows()).toBe(1)
  expect(await hall.request('qpapi/ct/deleteBrand', { ctId: hall.ctId, id })).toMatchObject({ code: 200 })
  expect(await glows()).toBe(0)
  vi.useRealTimers()
})

test('a hall without tablets says so, and the first one starts the first generation', async () => {
  const person = await backends.logIn(CREATOR)
  const { data: halls } = await person.request('qpapi/ct/queryCondition', { condition: '', type: 0, state: 1 })
  const ctId = halls[0].ciTangId
  // Goes from the youngest generation to the eldest, because a tablet with children can't be
  // deleted.
  for (const { id } of (await person.request('qpapi/ct/queryDeadCT', { id: ctId })).data.toReversed())
    await person.request('qpapi/ct/deleteBrand', { id, ctId })
  // The refusal for an empty wall still carries the state of the light.
  expect(await person.request('qpapi/ct/queryDeadCT', { id: ctId })).toMatchObject({ code: 500, map: { fg: 0 } })
  // An empty generation counts as 1, and a tablet without a father is sent with `elderId` "0".
  const first = { ...form, ctId, seniority: '', elderId: '' }
  expect(await person.request('qpapi/ct/saveDead', first)).toMatchObject({ code: 200 })
  const { data: loadTablets } = await person.request('qpapi/ct/queryDeadCT', { id: ctId })
  expect(loadTablets).toMatchObject([{ name: '林启安', seniority: 1, elderId: '0' }])
})
