import type { HallMember, HallScene } from 'contract/kvr/halls'
import type { AltarState, AltarType, RiteRecord } from 'contract/kvr/rites'
import type { Id } from 'contract/values'
import { userId } from '@/common/session'
import type { Body } from '@/utils/client'
import { requsetKvr } from '@/utils/requset'
import { ownPlace } from '../halls/places'

/** One kind of altar: how it is read, what is said of it when something is offered, and where it leads. */
export interface Altar {
  type: AltarType
  /** The hall that orders name besides the altar. */
  clan: Id
  /** What shops are told besides. */
  shop: object
  read(): Promise<Body<AltarState>>
  /** `id` is the altar's, as its state names it. */
  readRites(id: Id): Promise<Body<RiteRecord[] | null>>
  /** The page of all its rites. */
  records(id: Id): [url: string, query: object]
  /** Missing where no incense is free. */
  incense?: { wasGiven(id: Id): Promise<Body<number>>; give(id: Id): Promise<Body> }
  /** Cups for wine stand on it, in place of lights. */
  hasWine?: true
  /** All tablets of an ancestral hall share it. */
  isShared?: true
}

/** An altar below the portraits of whom it remembers. */
export interface PortraitAltar extends Altar {
  readScene(): Promise<Body<HallScene>>
  /** The user's place in its hall. Without one nobody changes what the altar tells. */
  ownPlace?(): Promise<HallMember | undefined>
  /** Where its keepers change that; `type` is their role. */
  edit?(type: number): [url: string, query: object]
  /** Those who were married to the dead hang beside them. */
  hasSpouses?: true
}

const RITES = '/pages-kvr/zor/jisi/huaientangjilu'
const CLAN_RITES = '/pages-kvr/zor/jisi/jiazutangjilu'

const readHall = (jstId: Id) => requsetKvr({ url: 'JST/queryJSTSacrifice', method: 'GET', data: { jstId } })
const ritesOf = (id: Id) => requsetKvr({ url: 'JST/QueryJiSiJiLu', method: 'GET', data: { id } })
const clanScene = (id: Id) => requsetKvr({ url: 'ct/queryJstBuild', method: 'GET', data: { id } })
const incenseIn = (ctId: Id): Altar['incense'] => ({
  wasGiven: (jstId) =>
    requsetKvr({ url: 'Songhua/gethuaUser', method: 'GET', data: { jstId, ctId, id: userId('kvr') } }),
  give: (jstId) => requsetKvr({ url: 'Songhua/gosonghua', data: { jstId, ctId, id: userId('kvr') } }),
})

/** Of a memorial hall. */
export const memorialAltar = (hall: Id): PortraitAltar => ({
  type: 1,
  clan: '0',
  shop: { citangID: hall, paiweiId: '' },
  hasSpouses: true,
  read: () => readHall(hall),
  readRites: () => ritesOf(hall),
  readScene: () => requsetKvr({ url: 'JST/queryJstBuild', method: 'GET', data: { jiSiTangId: hall } }),
  records: (jisiTangId) => [RITES, { jisiTangId, panNum: 0, CTID: '' }],
  ownPlace: () => ownPlace(hall, 'memorial'),
  edit: (type) => ['/pages-kvr/zor/huaientang/xiugaihuaientang', { citangId: hall, type }],
})

/** Of one tablet in an ancestral hall. */
export const tabletAltar = (hall: Id, tablet: Id): PortraitAltar => ({
  type: 2,
  clan: hall,
  shop: { citangID: hall, paiweiId: tablet },
  hasSpouses: true,
  read: () => requsetKvr({ url: 'JST/querySacrifice', method: 'GET', data: { ctId: hall, pwId: tablet } }),
  readRites: ritesOf,
  readScene: () => clanScene(hall),
  records: (jisiTangId) => [CLAN_RITES, { jisiTangId, panNum: 0 }],
  incense: incenseIn(hall),
  ownPlace: () => ownPlace(hall, 'ancestral'),
  edit: (type) => ['/pages-kvr/zor/jiazutang/chaxunpaiwei', { id: tablet, citangID: hall, type }],
})

/** Of the founder of a surname, in a hall that is everyone's. */
export const founderAltar = (founder: Id, clan: Id): PortraitAltar => ({
  type: 4,
  clan,
  shop: { citangID: clan, paiweiId: '' },
  read: () => readHall(founder),
  readRites: () => ritesOf(founder),
  readScene: () => clanScene(founder),
  records: (jisiTangId) => [RITES, { jisiTangId, panNum: 0, CTID: clan }],
  incense: incenseIn(clan),
})

/** Of a public hall, before its stele. */
export const publicAltar = (altar: Id, hall: Id): Altar => ({
  type: 3,
  clan: hall,
  shop: { citangID: hall, paiweiId: '' },
  hasWine: true,
  read: () => requsetKvr({ url: 'JST/queryJSTSacrificeGJG', method: 'GET', data: { jstId: altar } }),
  readRites: () => ritesOf(altar),
  records: (jisiTangId) => [RITES, { jisiTangId, panNum: 0, CTID: hall }],
})

/** Below the wall of an ancestral hall. */
export const sharedAltar = (hall: Id): Altar => ({
  type: 2,
  clan: hall,
  shop: { citangID: hall, paiweiId: '', paiwei: true },
  isShared: true,
  read: () => requsetKvr({ url: 'JST/querySacrificeCT', method: 'GET', data: { ctId: hall } }),
  readRites: () => requsetKvr({ url: 'JST/QueryJiSiJiLuCT', method: 'GET', data: { ciTangId: hall } }),
  records: () => [CLAN_RITES, { jisiTangId: hall, panNum: 0, paiwei: true }],
  incense: {
    wasGiven: () => requsetKvr({ url: 'Songhua/gethuaUserCT', data: { id: userId('kvr'), ctId: hall } }),
    give: (jstId) => requsetKvr({ url: 'Songhua/gosonghuaCT', data: { id: userId('kvr'), ctId: hall, jstId } }),
  },
})
