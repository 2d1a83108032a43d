import type { HallMember, HallScene } from 'contract/kvr/halls'
import type { AltarState, AltarType, RiteRecord } from 'contract/kvr/rites'
import type { Id } from 'contract/values'
import { userId } from '@/common/session'
import type { Body } from '@/utils/client'
import { requsetKvr } from '@/utils/requset'
import { loadMembership } from '../halls/membership'

/** The requests and pages of an altar. */
export interface Altar {
  type: AltarType
  /** The hall's id in orders. "0" for memorial halls. */
  hallId: Id
  /** Further query parameters of the shop's page. */
  shopQuery: object
  loadState(): Promise<Body<AltarState>>
  /** `id` is the altar's id from the loaded state. */
  loadRites(id: Id): Promise<Body<RiteRecord[] | null>>
  ritesPage(id: Id): [url: string, query: object]
  /** Missing if the altar has no free incense. */
  incense?: { countToday(id: Id): Promise<Body<number>>; offer(id: Id): Promise<Body> }
  /** Whether the altar has cups for wine instead of lights. */
  hasWine?: true
  /** Whether this altar is for all deceased people of an ancestral hall. */
  isShared?: true
}

export interface PortraitAltar extends Altar {
  loadScene(): Promise<Body<HallScene>>
  /** Loads the user's membership in the hall. Missing for altars that can't be edited. */
  loadMembership?(): Promise<HallMember | undefined>
  /** `type` is the user's role. */
  editPage?(type: number): [url: string, query: object]
  hasSpouses?: true
}

const RITES_PAGE = '/pages-kvr/zor/jisi/huaientangjilu'
const ANCESTRAL_RITES_PAGE = '/pages-kvr/zor/jisi/jiazutangjilu'

const loadAltar = (jstId: Id) => requsetKvr({ url: 'JST/queryJSTSacrifice', method: 'GET', data: { jstId } })
const ritesAt = (id: Id) => requsetKvr({ url: 'JST/QueryJiSiJiLu', method: 'GET', data: { id } })
const ancestralScene = (id: Id) => requsetKvr({ url: 'ct/queryJstBuild', method: 'GET', data: { id } })
const incenseRequests = (ctId: Id): Altar['incense'] => ({
  countToday: (jstId) =>
    requsetKvr({ url: 'Songhua/gethuaUser', method: 'GET', data: { jstId, ctId, id: userId('kvr') } }),
  offer: (jstId) => requsetKvr({ url: 'Songhua/gosonghua', data: { jstId, ctId, id: userId('kvr') } }),
})

export const memorialAltar = (hallId: Id): PortraitAltar => ({
  type: 1,
  hallId: '0',
  shopQuery: { citangID: hallId, paiweiId: '' },
  hasSpouses: true,
  loadState: () => loadAltar(hallId),
  loadRites: () => ritesAt(hallId),
  loadScene: () => requsetKvr({ url: 'JST/queryJstBuild', method: 'GET', data: { jiSiTangId: hallId } }),
  ritesPage: (jisiTangId) => [RITES_PAGE, { jisiTangId, panNum: 0, CTID: '' }],
  loadMembership: () => loadMembership(hallId, 'memorial'),
  editPage: (type) => ['/pages-kvr/zor/huaientang/xiugaihuaientang', { citangId: hallId, type }],
})

export const tabletAltar = (hallId: Id, tabletId: Id): PortraitAltar => ({
  type: 2,
  hallId,
  shopQuery: { citangID: hallId, paiweiId: tabletId },
  hasSpouses: true,
  loadState: () => requsetKvr({ url: 'JST/querySacrifice', method: 'GET', data: { ctId: hallId, pwId: tabletId } }),
  loadRites: ritesAt,
  loadScene: () => ancestralScene(hallId),
  ritesPage: (jisiTangId) => [ANCESTRAL_RITES_PAGE, { jisiTangId, panNum: 0 }],
  incense: incenseRequests(hallId),
  loadMembership: () => loadMembership(hallId, 'ancestral'),
  editPage: (type) => ['/pages-kvr/zor/jiazutang/chaxunpaiwei', { id: tabletId, citangID: hallId, type }],
})

export const founderAltar = (founderId: Id, hallId: Id): PortraitAltar => ({
  type: 4,
  hallId,
  shopQuery: { citangID: hallId, paiweiId: '' },
  loadState: () => loadAltar(founderId),
  loadRites: () => ritesAt(founderId),
  loadScene: () => ancestralScene(founderId),
  ritesPage: (jisiTangId) => [RITES_PAGE, { jisiTangId, panNum: 0, CTID: hallId }],
  incense: incenseRequests(hallId),
})

export const publicAltar = (altarId: Id, hallId: Id): Altar => ({
  type: 3,
  hallId,
  shopQuery: { citangID: hallId, paiweiId: '' },
  hasWine: true,
  loadState: () => requsetKvr({ url: 'JST/queryJSTSacrificeGJG', method: 'GET', data: { jstId: altarId } }),
  loadRites: () => ritesAt(altarId),
  ritesPage: (jisiTangId) => [RITES_PAGE, { jisiTangId, panNum: 0, CTID: hallId }],
})

/** The altar for all deceased people of an ancestral hall. */
export const sharedAltar = (hallId: Id): Altar => ({
  type: 2,
  hallId,
  shopQuery: { citangID: hallId, paiweiId: '', paiwei: true },
  isShared: true,
  loadState: () => requsetKvr({ url: 'JST/querySacrificeCT', method: 'GET', data: { ctId: hallId } }),
  loadRites: () => requsetKvr({ url: 'JST/QueryJiSiJiLuCT', method: 'GET', data: { ciTangId: hallId } }),
  ritesPage: () => [ANCESTRAL_RITES_PAGE, { jisiTangId: hallId, panNum: 0, paiwei: true }],
  incense: {
    countToday: () => requsetKvr({ url: 'Songhua/gethuaUserCT', data: { id: userId('kvr'), ctId: hallId } }),
    offer: (jstId) => requsetKvr({ url: 'Songhua/gosonghuaCT', data: { id: userId('kvr'), ctId: hallId, jstId } }),
  },
})
