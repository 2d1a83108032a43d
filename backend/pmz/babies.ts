/*
 * Keeps parents' children and holds the date check that the diary shares. Reading goes through
 * `babyFor`, which admits relatives, while changes go through `ownBaby`, which demands ownership.
 * Saving and updating both build their fields with `babyIn`, so the same checks apply, and the two
 * routes themselves settle which child is the default.
 */
import type { Children, StoredFields } from 'contract'
import type { BabyProfile } from 'contract/pmz/babies'
import { zodiacOf } from 'records/pmz/zodiac'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { publishableFile, sharePapersBy } from '../shared/request/papers'
import { findPerson, userIdIn, type Person } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { areRelated } from './family'

const { route } = area('pmz')

type Baby = Row & Omit<BabyProfile, 'userId'> & { personId: string }
export const babies = table<Baby>('babies', 'personId', 'headPhoto')
// A head photo is visible as soon as one child that uses it belongs to the viewer or a relative.
sharePapersBy((headPhoto, viewer) => babies.find({ headPhoto }).some(({ personId }) => areRelated(personId, viewer.id)))

const profile = ({ personId, ...baby }: Baby): BabyProfile => ({ ...baby, userId: userIdIn('pmz', personId) })

/** Returns a child of the user or of a relative. Throws a refusal for other children. */
export function babyFor(me: Person, id: unknown): Baby {
  const baby = babies.get(String(id))
  if (!baby || !areRelated(baby.personId, me.id)) throw new Refusal('宝贝信息不存在')
  return baby
}
export const ownBaby = (me: Person, id: unknown): Baby => requireOwn(babies, id, me)

/** Lists a parent's children, the default one first. */
route('POST pmzBabyInormation/selectList', ({ me, data }) => {
  const parentId = data.userId ? findPerson(data.userId)?.id : me.id
  if (!parentId || !areRelated(parentId, me.id)) return []
  const all = babies.find({ personId: parentId })
  // Sorts a copy, as `sort` would reorder the array from the table. The sort is stable, so the
  // other children keep their order.
  return [...all].sort((a, b) => Number(b.isDefault === 1) - Number(a.isDefault === 1)).map(profile)
})

/** The time zone furthest ahead of China, in ms. Parents there already have the next date. */
const MAX_AHEAD = 6 * 3600_000

/** Returns the date as YYYY-MM-DD. Throws a refusal with `message` if it is invalid or in the future everywhere. */
export function pastDay(value: unknown, message: string): string {
  // Pads short parts, so 2024-3-5 becomes 2024-03-05 and can be compared as text below.
  const parts = String(value ?? '')
    .split('-')
    .map((part) => part.padStart(2, '0'))
  const day = parts.join('-')
  // `toJSON` returns null for an invalid date. Comparing with the input also refuses days such as
  // 2023-02-30, which may otherwise roll over into March.
  const isDay = /^\d{4}-\d\d-\d\d$/.test(day) && new Date(day).toJSON()?.slice(0, 10) === day
  if (!isDay || day > dayText(Date.now() + MAX_AHEAD)) throw new Refusal(message)
  return day
}

/**
 * Leaves out the owner and the default flag, so an update can't overwrite them.
 */
function babyIn(me: Person, data: Data): Omit<Baby, keyof Row | 'personId' | 'isDefault'> {
  const { babyName, hobbies } = validTexts(data, { babyName: 8, hobbies: 5000 })
  const headPhoto = publishableFile(data.headPhoto, me)
  if (!headPhoto) throw new Refusal('请上传宝贝头像')
  if (!babyName.trim()) throw new Refusal('请填写完整宝贝信息')
  const dateOfBirth = pastDay(data.dateOfBirth, '请选择正确的出生日期')
  const chineseZodiac = zodiacOf(dateOfBirth)
  return {
    babyName,
    hobbies,
    headPhoto,
    dateOfBirth,
    chineseZodiac,
    sex: data.sex === '女' ? '女' : '男',
  } satisfies StoredFields<Children['POST /pmzBabyInormation/save' | 'POST /pmzBabyInormation/update'], 'isDefault'>
}
route('POST pmzBabyInormation/save', ({ me, data }) => {
  const isFirst = !babies.count({ personId: me.id })
  babies.add({ ...babyIn(me, data), personId: me.id, isDefault: isFirst ? 1 : 0 })
})
route('POST pmzBabyInormation/update', ({ me, data }) => {
  const { id, isDefault } = ownBaby(me, data.id)
  babies.change(id, babyIn(me, data))
  // The default flag can't be cleared directly. It moves when another child is chosen, and the
  // loop then rewrites it for all the parent's children.
  if (Number(data.isDefault) !== 1 || isDefault === 1) return
  for (const baby of babies.find({ personId: me.id })) babies.change(baby.id, { isDefault: baby.id === id ? 1 : 0 })
})
