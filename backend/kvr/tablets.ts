/*
 * Keeps the ancestors' tablets of family halls and serves the wall, the details, the altars and
 * all changes. Reading needs a visitor's access to the hall and changing needs a manager's, both
 * checked on the server's own record of the hall. Tablets form a tree through `fatherId`, where a
 * father is one generation above his child in the same hall. A save runs in a fixed order: the
 * tablet is stored first, then its reminder and its spouses, which both refer to its id.
 */
import type { FamilyRoots, StoredFields } from 'contract'
import type { Tablet } from 'contract/kvr/ancestral'
import type { AltarState } from 'contract/kvr/rites'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { secondId, table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { registerAltars } from './altars'
import { requireManager, requireVisitor, onHallDeletion } from './members'
import { NO_DATA } from './no-data'
import { offeringsAt } from './offerings'
import { addDeathDay, altarsDueToday, removeRiteDays } from './rite-days'
import { validDeathDate, saveSpouses, spouses, spousesOf, type SpouseForm } from './spouses'

const { route } = area('kvr')

/** A tablet for an ancestor in a family's hall. Its altar has the same id. */
interface TabletRow extends Row {
  personId: string
  hallId: string
  /** Counted from the eldest generation, which is 1. */
  generation: number
  /** Id of the father's tablet, empty for the first generation. */
  fatherId: string
  name: string
  /** Date of death. Unknown parts are empty, as in "1912--". */
  death: string
  birthplace: string
  /** Two lines, separated by a comma. */
  couplet: string
  introduction: string
  portrait: string
}
export const tablets = table<TabletRow>('tablets', 'personId', 'hallId', 'fatherId')
tablets.keepAfterDeletion()

// Lets the altar lookups find a tablet by its id, which `addSpouse` needs to learn the hall. An
// unknown id gives undefined.
registerAltars((id) => {
  const tablet = tablets.get(id)
  return tablet && { hallId: tablet.hallId, kind: 'ancestral', name: tablet.name }
})

/**
 * The tablet is looked up first, so a deleted one gets its own message. The access check then
 * takes the tablet's id, which is also the id of its altar.
 */
function requireTablet(id: unknown, me: Person) {
  const tablet = tablets.get(String(id))
  if (!tablet) throw new Refusal('该牌位已被删除')
  requireVisitor(id, me)
  return tablet
}

const tabletResponse = (tablet: TabletRow, riteDay: string): Tablet => ({
  id: tablet.id,
  name: tablet.name,
  seniority: tablet.generation,
  elderId: tablet.fatherId || '0',
  ciTangId: tablet.hallId,
  jiSiTangId: tablet.id,
  wangChen: tablet.death,
  introduction: tablet.introduction,
  jst: { ...altarOf(tablet), ji_si_days: riteDay, bright: 0 },
})
const altarOf = ({ birthplace, couplet, introduction }: TabletRow) => ({
  addr: birthplace,
  content: introduction,
  wan_lian: couplet,
})

/** Returns 1 if a light is burning on the shared altar of the hall. */
function isLit(hallId: string) {
  const { changMingDengEndTime, laZhuEndTime, jsItemsX } = offeringsAt(hallId)
  // An end time counts as soon as it is set and isn't compared with the clock here. An empty or
  // missing item list doesn't count.
  return changMingDengEndTime || laZhuEndTime || jsItemsX?.length ? 1 : 0
}

route('GET ct/queryDeadCT', ({ me, data }) => {
  const hallId = requireVisitor(data.id, me).hallId
  const wall = tablets.find({ hallId }, { by: 'generation' })
  const map = { fg: isLit(hallId) } as const
  // The refusal takes `map` along, so the app learns about the light even when the wall is empty.
  if (!wall.length) throw new Refusal('暂无牌位', NO_DATA, map)
  // The due altars are fetched once for the whole wall. A tablet among them gets today's date, the
  // others an empty text.
  const [dueAltars, today] = [altarsDueToday(hallId), dayText(Date.now())]
  const rows = wall.map((tablet) => tabletResponse(tablet, dueAltars.has(tablet.id) ? today : ''))
  return new Reply('操作成功', rows, map)
})

route('GET ct/queryDeadDetails', ({ me, data }) => {
  const tablet = requireTablet(data.id, me)
  return {
    seniority: tablet.generation,
    name: tablet.name,
    introduction: tablet.introduction,
    elderName: tablets.get(tablet.fatherId)?.name ?? '',
    wangChen: tablet.death,
    jst: altarOf(tablet),
    jstSpouseList: spousesOf(tablet.id),
  }
})

/**
 * Name, birthplace and introduction are required, while the couplet may be empty. Generation and
 * father are left out, so an update built on this can't move a tablet.
 */
function validTablet(data: Data) {
  const texts = {
    name: validText(data.name, 5),
    birthplace: validText(data.addr, 60),
    couplet: validText(data.wanLian, 60),
    introduction: validText(data.introduction, 5000),
  }
  if (!texts.name) throw new Refusal('请填写姓名')
  if (!texts.birthplace) throw new Refusal('请填写籍贯')
  if (!texts.introduction) throw new Refusal('请填写简介')
  return { ...texts, death: validDeathDate(data.death) } satisfies StoredFields<
    FamilyRoots['GET ct/saveDead' | 'GET ct/updateDead'],
    'addr wanLian seniority elderId ctId spouseName spouseDate spouseIntroduction spouseName1 spouseDate1 spouseIntroduction1 spouseArr spouseArr1 icon spouseAddr spouseAddr1 spouseId spouseId1'
  >
}

/** The app's forms have fields for two spouses. */
const MAX_SPOUSES = 2
/** Returns the forms of both spouses. Field names of the second one end in "1". */
const spouseForms = (data: Data): SpouseForm[] =>
  ['', '1'].map((slot) => ({
    id: data[`spouseId${slot}`],
    name: data[`spouseName${slot}`],
    death: data[`spouseDate${slot}`],
    birthplace: data[`spouseArr${slot}`] ?? data[`spouseAddr${slot}`],
    introduction: data[`spouseIntroduction${slot}`],
  }))

/**
 * Generation 5 needs a father in generation 4 of the same hall. An empty value counts as 1, where
 * any `elderId` is ignored; fractions and negative numbers are refused.
 */
function validGeneration(hallId: string, { seniority, elderId }: Data) {
  const generation = Number(seniority || 1)
  if (!Number.isInteger(generation) || generation < 1) throw new Refusal('请填写辈分')
  if (generation === 1) return { generation, fatherId: '' }
  const father = tablets.first({ id: String(elderId), hallId, generation: generation - 1 })
  if (!father) throw new Refusal('请选择父辈')
  return { generation, fatherId: father.id }
}

route('GET ct/saveDead', ({ me, data }) => {
  const hallId = String(data.ctId)
  requireManager(hallId, me)
  // The generation, the father and the texts are all checked while the draft is built, so a
  // refusal among them comes before anything is stored.
  const draft = { personId: me.id, hallId, ...validGeneration(hallId, data), ...validTablet(data), portrait: '' }
  const { id, death } = tablets.add(draft)
  addDeathDay({ altarId: id, hallId }, death)
  saveSpouses(id, spouseForms(data), MAX_SPOUSES)
  return new Reply('创建成功')
})

route('GET ct/updateDead', ({ me, data }) => {
  // Keeps the date from before the change, because the reminder has to be moved from the old date
  // to the new one.
  const { id, hallId, death } = requireTablet(data.id, me)
  requireManager(hallId, me)
  const tablet = validTablet(data)
  tablets.change(id, tablet)
  addDeathDay({ altarId: id, hallId }, tablet.death, death)
  saveSpouses(id, spouseForms(data), MAX_SPOUSES)
  return new Reply('修改成功')
})

route('GET ct/deleteBrand', ({ me, data }) => {
  const { id, hallId } = requireTablet(data.id, me)
  requireManager(hallId, me)
  // Without this check, children would keep the id of a father who is no longer on the wall.
  if (tablets.first({ fatherId: id })) throw new Refusal('请先删除该牌位的子女牌位')
  // Spouses and reminders refer to the tablet by its id, so they are removed along with it.
  spouses.remove({ deadId: id })
  removeRiteDays(id)
  tablets.remove({ id })
  return new Reply('删除成功')
})
onHallDeletion((hallId) => {
  // Must come before the tablets are removed, as their ids are needed to find the spouses.
  for (const { id } of tablets.find({ hallId })) spouses.remove({ deadId: id })
  tablets.remove({ hallId })
})

/** Returns the altar of a tablet. */
route('GET JST/querySacrifice', ({ me, data }): AltarState => {
  const tablet = requireTablet(data.pwId, me)
  const { id, name, portrait: icon, introduction, couplet: wanLian } = tablet
  return {
    jiSiTangId: id,
    id: secondId(id),
    name,
    icon,
    introduction,
    wanLian,
    jstSpouse: spousesOf(id),
    ...offeringsAt(id),
  }
})
route('GET JST/querySacrificeCT', ({ me, data }): AltarState => {
  // The shared altar belongs to the hall itself, so it has no introduction, couplet or spouses of
  // its own.
  const { hallId: id, name } = requireVisitor(data.ctId, me)
  return { jiSiTangId: id, id: secondId(id), name, introduction: '', wanLian: '', ...offeringsAt(id) }
})
