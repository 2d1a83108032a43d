import type { HallMember, HallScene } from 'contract/kvr/halls'
import type { AltarState, AltarType, RiteRecord } from 'contract/kvr/rites'
import type { Id } from 'contract/values'
import { userId } from '@/common/session'
import type { Body } from '@/utils/client'
import { requsetKvr } from '@/utils/requset'
import { ownPlace } from '../halls/places'

/** An altar with its requests and pages. */
export interface Altar {
  type: AltarType
  /**
   * The id of the ancestral or public hall, which orders contain in addition to the altar's id. "0" for memorial halls.
   */
  clan: Id
  /** Further parameters for the shops. */
  shop: object
  read(): Promise<Body<AltarState>>
  /** `id` is the altar's id from the loaded state. */
  readRites(id: Id): Promise<Body<RiteRecord[] | null>>
  /** The page with all rites. */
  records(id: Id): [url: string, query: object]
  /** The requests for free incense. Missing if the altar has none. */
  incense?: { wasGiven(id: Id): Promise<Body<number>>; give(id: Id): Promise<Body> }
  /** Whether it has cups for wine instead of lights. */
  hasWine?: true
  /** Whether all tablets of an ancestral hall share it. */
  isShared?: true
}

/** An altar with portraits. */
export interface PortraitAltar extends Altar {
  readScene(): Promise<Body<HallScene>>
  /** Loads the user's membership in the hall. If this function is missing, nobody can edit the altar. */
  ownPlace?(): Promise<HallMember | undefined>
  /** Returns the page for editing. `type` is the user's role. */
  edit?(type: number): [url: string, query: object]
  /** Whether the portraits of spouses are shown, too. */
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

/** The altar of a memorial hall. */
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

/** The altar of a tablet in an ancestral hall. */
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

/** The altar of a surname's founder. */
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

/** The altar of a public hall. */
export const publicAltar = (altar: Id, hall: Id): Altar => ({
  type: 3,
  clan: hall,
  shop: { citangID: hall, paiweiId: '' },
  hasWine: true,
  read: () => requsetKvr({ url: 'JST/queryJSTSacrificeGJG', method: 'GET', data: { jstId: altar } }),
  readRites: () => ritesOf(altar),
  records: (jisiTangId) => [RITES, { jisiTangId, panNum: 0, CTID: hall }],
})

/** The shared altar of an ancestral hall. */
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
