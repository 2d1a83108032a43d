/*
 * Keeps the spouses recorded for a deceased person and serves their deletion, along with a fixed
 * list of couplets. A save checks the texts and the date of each form, changes or adds a row, and
 * then passes the date of death on to the rite days, so that the reminder follows the stored date.
 * A row belongs to an altar through `deadId`, and the hall of that altar decides who may delete
 * it.
 */
import type { Couplet, HallSpouse } from 'contract/kvr/halls'
import { isPossibleDeathDate } from 'records/kvr/death-date'
import { area, Refusal, Reply } from '../shared/request/area'
import { validText } from '../shared/request/validation'
import { convertRecords, secondId, table, type Row } from '../shared/store'
import { findAltar, requireAltar } from './altars'
import { requireManager } from './members'
import { addDeathDay, removeRiteDays, riteDays } from './rite-days'

const { route } = area('kvr')

interface Spouse extends Row {
  /** Id of the hall or tablet of the deceased. */
  deadId: string
  name: string
  death: string
  birthplace: string
  introduction: string
  portrait: string
}
export const spouses = table<Spouse>('spouses', 'deadId')

/**
 * A missing or empty value becomes `--`, a date with no known part, so a blank field is not
 * refused.
 */
export function validDeathDate(value: unknown) {
  const date = String(value ?? '') || '--'
  if (!isPossibleDeathDate(date)) throw new Refusal('请填写正确的逝世日期')
  return date
}

/** Form fields of a spouse. Forms without a name are ignored. With an id, they change an existing spouse. */
export interface SpouseForm {
  id?: unknown
  name: unknown
  death: unknown
  birthplace: unknown
  introduction: unknown
}
/**
 * The row is added first because the reminder needs its new id. The altar must exist, as its hall
 * is looked up for the reminder.
 */
export function addSpouse(spouse: Omit<Spouse, 'id' | 'createdAt'>) {
  const { id: spouseId, deadId: altarId, death } = spouses.add(spouse)
  addDeathDay({ altarId, hallId: requireAltar(altarId).hallId, spouseId }, death)
}
/** In earlier versions, spouses had no reminders, and reminders no `spouseId`. */
convertRecords(() => {
  const oldDays = riteDays.find().filter(({ spouseId }) => spouseId === undefined)
  // Spouses get reminders only in halls that already had such an old day.
  const oldHalls = new Set(oldDays.map(({ hallId }) => hallId))
  for (const { id: spouseId, deadId: altarId, death } of spouses.find()) {
    const hallId = findAltar(altarId)?.hallId ?? ''
    if (oldHalls.has(hallId)) addDeathDay({ altarId, hallId, spouseId }, death)
  }
  // Null is not `undefined`, so a converted day no longer counts as an old one.
  for (const { id } of oldDays) riteDays.change(id, { spouseId: null })
})

const MAX_SPOUSES = 100
/**
 * The limit is compared with the stored rows before each addition: with a limit of 2 and one
 * spouse stored, a first new form is added and a second refused. Changes to existing spouses are
 * not counted.
 */
export function saveSpouses(deadId: string, forms: SpouseForm[], maxSpouses = MAX_SPOUSES) {
  for (const { id, ...form } of forms) {
    const name = validText(form.name, 5)
    if (!name) continue
    const birthplace = validText(form.birthplace, 60)
    const introduction = validText(form.introduction, 5000)
    const spouse = { name, death: validDeathDate(form.death), birthplace, introduction }
    if (id) {
      // Searching by `deadId` too means that an id belonging to another altar is refused.
      const stored = spouses.first({ id: String(id), deadId })
      if (!stored) throw new Refusal('该配偶已被删除，请刷新后再试')
      spouses.change(stored.id, spouse)
      const { hallId } = requireAltar(deadId)
      addDeathDay({ altarId: deadId, hallId, spouseId: stored.id }, spouse.death, stored.death)
      continue
    }
    if (spouses.count({ deadId }) >= maxSpouses) throw new Refusal(`配偶最多${maxSpouses}位`)
    addSpouse({ ...spouse, deadId, portrait: '' })
  }
}

export const spousesOf = (deadId: string): HallSpouse[] =>
  spouses.find({ deadId }).map(({ id, name, death, birthplace, introduction, portrait }) => ({
    id,
    name,
    wangChen: death,
    jiGuan: birthplace,
    introduction,
    head: portrait,
    jstDeadId: secondId(deadId),
  }))

route('POST JST/deleteJSTSpouseById', ({ me, data }) => {
  const spouse = spouses.get(String(data.id))
  if (!spouse) throw new Refusal('该配偶已被删除')
  requireManager(requireAltar(spouse.deadId).hallId, me)
  spouses.remove({ id: spouse.id })
  removeRiteDays(spouse.deadId, spouse.id)
  return new Reply('删除成功')
})

const couplets: Couplet[] = [
  ['慎终追远', '民德归厚'],
  ['祖德流芳', '子孙永念'],
  ['音容宛在', '浩气长存'],
  ['春露秋霜', '水源木本'],
  ['懿德传家远', '慈恩被世长'],
  ['一生勤俭持家', '半世慈严教子'],
  ['德泽乡邻传后世', '恩同日月照儿孙'],
  ['流水夕阳千古恨', '春风落日万人思'],
  ['慈竹当风空有影', '晚萱经雨不留芳'],
  ['前人种德根深固', '后世承恩叶茂长'],
].map(([shang_lian, xia_lian]) => ({ shang_lian, xia_lian }))
route('GET JST/queryWanLian', () => couplets)
