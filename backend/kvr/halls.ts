/*
 * Keeps the memorial halls and serves the requests that create, edit, delete, list and show them.
 * Requests and answers use pinyin field names such as wangChen, while rows use English ones;
 * validHall and spouseForms translate on the way in, the query handlers on the way out. A new hall
 * passes through validHall and createHall, which also makes the caller its creator and adds its
 * rite days. Roles and visiting rights come from the membership rows in ./members, not from the
 * hall row, so handlers find the hall first and then check the caller against it.
 */
import type { FamilyRoots, StoredFields } from 'contract'
import type { HallSpouseForm, MemorialHallRow } from 'contract/kvr/halls'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { authorOf, userIdIn } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { secondId, table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { registerAltars } from './altars'
import {
  changeRole,
  chooseForTab,
  creatorOf,
  deleteHall,
  join,
  leaveHall,
  memberRows,
  membershipsOf,
  requireCreator,
  requireManager,
  requireVisitor,
  removeMember,
  onHallDeletion,
} from './members'
import { NO_DATA } from './no-data'
import { addDeathDay, addDefaultDays } from './rite-days'
import { FIRST_BUILDING, sceneOf } from './scenes'
import { validDeathDate, saveSpouses, spouses, spousesOf } from './spouses'

const { route, publicRoute } = area('kvr')

export interface MemorialHall extends Row {
  name: string
  sex: 0 | 1
  death: string
  birthplace: string
  address: string
  /** Relationship of the creator to the deceased. */
  relation: string
  /** Two lines, separated by a comma. */
  couplet: string
  introduction: string
  /** URL, or empty. */
  portrait: string
  buildId: string
}
export const memorialHalls = table<MemorialHall>('memorial_halls')
registerAltars((id) => {
  const hall = memorialHalls.get(id)
  return hall && { hallId: id, kind: 'memorial', name: hall.name }
})
// deleteHall calls this after removing the memberships, so creatorOf(id) already gives an empty
// string here.
onHallDeletion((id) => {
  memorialHalls.remove({ id })
  spouses.remove({ deadId: id })
})

/**
 * Accepts raw request values: a missing id becomes the text 'undefined', which matches no hall and
 * ends in the refusal.
 */
export function requireHall(id: unknown): MemorialHall {
  const hall = memorialHalls.get(String(id))
  if (!hall) throw new Refusal('该怀恩堂不存在或已删除')
  return hall
}

/**
 * Keys are stored field names, and their order decides which missing text is reported first. The
 * couplet isn't listed, so it may stay empty.
 */
const requiredTexts = { name: '姓名', birthplace: '籍贯', address: '地址', relation: '关系', introduction: '逝者简介' }
function validHall(data: Data) {
  const { jiGuan: birthplace, wanLian: couplet, ...rest } = data
  const texts = validTexts(
    { ...rest, birthplace, couplet },
    { name: 5, birthplace: 60, address: 60, relation: 8, couplet: 80, introduction: 20_000 },
  )
  for (const [field, label] of Object.entries(requiredTexts))
    if (!texts[field as keyof typeof requiredTexts]) throw new Refusal(`请填写${label}`)
  // Only a sex that converts to 0 is stored as 0: '0' and '' give 0, while '1' or a missing value
  // (NaN) gives 1.
  return {
    ...texts,
    sex: Number(data.sex) === 0 ? 0 : 1,
    death: validDeathDate(data.wangChen),
  } as const satisfies StoredFields<
    FamilyRoots['POST JST/registerJiSiTang' | 'POST JST/updateJiSiTang'],
    'wangChen jiGuan wanLian religion spouses jstId jstDeadId'
  >
}
/**
 * Anything but an array counts as no spouses. The cast checks nothing at run time, so the fields
 * are still raw request values.
 */
const spouseForms = (value: unknown) =>
  ((Array.isArray(value) ? value : []) as HallSpouseForm[]).map(
    ({ id, name, wangChen: death, jiGuan: birthplace, introduction }) => {
      if (!String(name ?? '').trim()) throw new Refusal('请填写所有配偶的姓名')
      return { id, name, death, birthplace, introduction }
    },
  )

export type NewHall = Omit<MemorialHall, 'id' | 'createdAt' | 'portrait' | 'buildId'> &
  Partial<Pick<MemorialHall, 'createdAt' | 'portrait' | 'buildId'>>
export function createHall(creatorId: string, hall: NewHall): string {
  // The defaults stand before the spread so that a portrait or building given by the caller wins.
  const { id } = memorialHalls.add({ portrait: '', buildId: FIRST_BUILDING, ...hall })
  // Role 9 is the creator. Without this row creatorOf finds nobody, and requireManager and
  // requireCreator refuse everyone.
  join('memorial', id, creatorId, 9)
  addDefaultDays(id)
  // A memorial hall is its own altar, hence the same id twice.
  addDeathDay({ altarId: id, hallId: id }, hall.death)
  return id
}

route('POST JST/registerJiSiTang', ({ me, data }) => {
  const id = createHall(me.id, validHall(data))
  saveSpouses(id, spouseForms(data.spouses))
  // Must follow createHall, because chooseForTab refuses users without a membership. It puts the
  // new hall first in the user's list.
  chooseForTab(id, me)
  return new Reply('创建成功')
})
route('POST JST/updateJiSiTang', ({ me, data }) => {
  const { id, relation, death } = requireHall(data.jstId)
  requireManager(id, me)
  const hall = validHall(data)
  // Only the creator can change their relationship to the deceased.
  memorialHalls.change(id, creatorOf(id) === me.id ? hall : { ...hall, relation })
  // Passes the earlier death date too, which was read from the row before the change.
  addDeathDay({ altarId: id, hallId: id }, hall.death, death)
  saveSpouses(id, spouseForms(data.spouses))
  return new Reply('修改成功')
})
route('POST JST/deleteJiSiTang', ({ me, data }) => {
  const { id } = requireHall(data.ji_si_tang_id)
  // deleteHall doesn't check roles itself, so this has to come first.
  requireCreator(id, me)
  deleteHall(id, me)
  return new Reply('删除成功')
})
route('GET JST/endJST', ({ me, data }) => {
  // Leaving doesn't record a removal, so the user can still visit as a relative of a member or
  // join again by link.
  leaveHall(requireHall(data.id).id, me)
  return new Reply('已退出')
})

route('GET JST/queryJiSiTangById', ({ me, data }) => {
  const { id, name, sex, death, birthplace, address, relation, couplet, introduction } = requireHall(data.jiSiTangId)
  requireVisitor(id, me)
  return {
    userId: userIdIn('kvr', creatorOf(id)),
    jstDeadId: secondId(id),
    name,
    sex,
    wangChen: death,
    jiGuan: birthplace,
    address,
    relation,
    wanLian: couplet,
    introduction,
    spouses: spousesOf(id),
  }
})

/** Returns the user's memorial halls, the last chosen one first. */
export const memorialRows = (personId: string): MemorialHallRow[] =>
  membershipsOf('memorial', personId).map(({ hallId, role }, index) => {
    // The assertion holds because deleteHall removes a hall's memberships before the hall itself.
    const { id, name, relation, createdAt, buildId } = memorialHalls.get(hallId)!
    // state is 1 for the creator alone; managers (8) and members (1) both get 0. The first row
    // counts as current even if the user never chose a hall.
    return {
      ji_si_tang_id: id,
      name,
      relation,
      founder: authorOf(creatorOf(id)).nickname,
      date: dayText(createdAt),
      state: role === 9 ? 1 : 0,
      isCurrentCt: index ? 0 : 1,
      architecturalDisplay: { building: sceneOf('memorial', buildId).building1 },
    }
  })
route('GET JST/queryJiSiTangRecord2', ({ me }) => {
  const rows = memorialRows(me.id)
  return rows.length ? rows : new Reply('您还没有怀恩堂', sceneOf('memorial'), undefined, NO_DATA)
})
// Type 1 leaves out the halls the user created. The current mark is set before filtering, so the
// result may contain no current hall.
route('GET JST/queryJiSiTangRecord', ({ me, data }) =>
  memorialRows(me.id).filter(
    ({ name, state }) => name.includes(String(data.name ?? '').trim()) && (Number(data.type) !== 1 || !state),
  ),
)
route('POST JST/setHomeDisplay', ({ me, data }) => {
  chooseForTab(requireHall(data.ji_si_tang_id).id, me)
  return new Reply('设置成功')
})

/** Pictures of a hall. Guests and requests without an id get the default pictures. */
publicRoute('GET JST/queryJstBuild', ({ me, data }) => {
  const id = String(data.jiSiTangId ?? '').trim()
  // A guest gets the default even with an unknown id, whereas a signed-in user is refused by
  // requireHall.
  if (!id || !me) return sceneOf('memorial')
  const hall = requireHall(id)
  requireVisitor(hall.id, me)
  return { id: hall.id, name: hall.name, ...sceneOf('memorial', hall.buildId) }
})

route('GET JST/queryJSTManage', ({ me, data }) => memberRows(requireHall(data.id).id, me))
// Here and in the next route the id is that of a membership row, not of a hall as in
// queryJSTManage; the hall is taken from that row.
route('GET JST/updateJSTAdmin', ({ me, data }) => changeRole(data.id, data.type, me))
route('GET JST/deleteJSTManage', ({ me, data }) => removeMember(data.id, me))
