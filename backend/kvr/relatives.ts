import { letterOf } from 'records/letters'
import { area, Refusal } from '../shared/request/area'
import { idOn, people, personBy, writerOf, type Person } from '../shared/request/people'
import { oneOf, table, type Row } from '../shared/store'
import { countedFor } from '../shared/store/kept-for'
import { profiles } from '../shared/store/profiles'
import { DAY } from '../shared/time/terms'
import { hearing } from './altar-music'

const { on } = area('kvr')

/** One side of two people who are relatives. */
interface Kin extends Row {
  personId: string
  relativeId: string
}
const kin = table<Kin>('kin', 'personId', 'relativeId')
/** Whom people have found by their phone numbers: they may see the card, and ask. */
const finds = table<Row & { personId: string; foundId: string }>('kin_finds', 'personId')
/** `sousuo` 1: nobody may add this person. */
export const openness = profiles<{ sousuo: 0 | 1 }>('kin_openness', { sousuo: 0 })

export const areRelatives = (personId: string, relativeId: string) => Boolean(kin.first({ personId, relativeId }))
export function makeRelatives(one: string, other: string) {
  if (one === other || areRelatives(one, other)) return
  kin.add({ personId: one, relativeId: other })
  kin.add({ personId: other, relativeId: one })
}
export const relativesOf = ({ id: personId }: Person): Person[] =>
  people.find({ id: oneOf(kin.find({ personId }).map(({ relativeId }) => relativeId)) })
export const hasFound = ({ id: personId }: Person, foundId: string) => Boolean(finds.first({ personId, foundId }))

/** Whom an id from outside names. */
export function someone(id: unknown): Person {
  const person = personBy(id)
  if (!person) throw new Refusal('该用户不存在')
  return person
}

/** Surnames that are read otherwise than the same character elsewhere. */
const SURNAMES: Record<string, string> = { 单: 'S', 解: 'X', 仇: 'Q', 查: 'Z', 区: 'O', 盖: 'G', 覃: 'Q', 尉: 'Y' }

on('GET user/queryUserById', ({ me, data }) => {
  const person = personBy(data.userId)
  const { nickname: name, header: icon } = person ?? writerOf('')
  return { name, icon, yinyue: person?.id === me.id ? hearing.of(me.id).yinyue : undefined }
})
on('GET user/queryUserFamily', ({ me }) =>
  relativesOf(me).map(({ id, nickname: name, header: icon }) => ({
    id: idOn('kvr', id),
    name,
    icon,
    sort: SURNAMES[name[0]] ?? letterOf(name),
  })),
)

/** More than anyone has relatives to add; who tries all numbers would learn whose they are. */
const MOST_A_DAY = 50
const searches = countedFor(DAY)
/** For whatever tells whether a number has an account. */
export function countSearch({ id }: Person) {
  if (searches.add(id) > MOST_A_DAY) throw new Refusal('今天查询次数过多，请明天再试')
}
on('GET user/queryUser', ({ me, data }) => {
  countSearch(me)
  const found = people.first({ phone: String(data.condition).trim() })
  if (!found) throw new Refusal('该用户不存在')
  if (found.id === me.id) throw new Refusal('不能添加自己')
  if (!openness.of(found.id).sousuo && !hasFound(me, found.id)) finds.add({ personId: me.id, foundId: found.id })
  return { id: idOn('kvr', found.id) }
})
on('GET user/queryUserMemberOpen', ({ data }) => {
  const { id } = someone(data.userId)
  return { id: idOn('kvr', id), ...openness.of(id) }
})

on('GET invite/searchByUserId1OrUserId2', ({ me, data }) => {
  if (!areRelatives(me.id, someone(data.beUserid).id)) throw new Refusal('你们还不是亲友')
})
on('GET invite/deleteFriend', ({ me, data }) => {
  const { id } = someone(data.userId2)
  kin.remove({ personId: me.id, relativeId: id })
  kin.remove({ personId: id, relativeId: me.id })
})
