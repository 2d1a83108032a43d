/*
 * Loads the data of a memorial hall and opens the pages that belong to it. The object from
 * `loadHall` is what `enterHall` and `hallActions` take, and both derive the user's rights from
 * its membership with `canManage`. A role that changes later therefore has no effect until the
 * hall is loaded again.
 */
import type { HallMember, HallScene } from 'contract/kvr/halls'
import { dataOf } from '@/common/responses'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { requsetKvr } from '@/utils/requset'
import type { HallAction } from './hall-menu.vue'
import { openInviteSheet } from './invite'
import { canManage, loadMembership } from './membership'

const FADE = { animation: 'fade', duration: 0 } as const
const open = (url: string, query: object) => navigateTo(url, query, FADE)

export interface MemorialHallData {
  id: string
  scene: HallScene
  /** Whether today is one of the hall's days for memorial rites. False for visitors and after an error. */
  isRiteDay: boolean
  /** The user's membership. Missing for visitors. */
  membership?: HallMember
}
export async function loadHall(id: string): Promise<MemorialHallData> {
  // The requests run in parallel. If the scene or the membership rejects, the whole load rejects,
  // while a failed rite day request only yields false.
  const [scene, isRiteDay, membership] = await Promise.all([
    requsetKvr({ url: 'JST/queryJstBuild', method: 'GET', data: { jiSiTangId: id } }).then(dataOf),
    isRiteDayToday(id),
    loadMembership(id),
  ])
  return { id, scene, isRiteDay, membership }
}
export const isRiteDayToday = (id: string) =>
  requsetKvr({ url: 'JieRi/shine', method: 'GET', data: { id, userId: userId('kvr') } }).then(
    ({ data }) => Number(data) === 1,
    () => false,
  )

/**
 * A visitor is sent as `isXiugai` 0 and `types` 1, the same as a member of type 1. A membership of
 * type 2 gives 1 and 2.
 */
export const enterHall = ({ id: citangID, membership }: MemorialHallData) =>
  open('/pages-kvr/jisi/jisi1', {
    type: 1,
    citangID,
    isXiugai: Number(canManage(membership)),
    types: membership?.type ?? 1,
  })
export const openBuildings = (type: 1 | 2, id: string) => open('/pages-kvr/zor/jisi/jianzhulist', { type, id })

/** Returns the entries of a hall's menu. */
export function hallActions({ id: citangId, membership }: MemorialHallData, kind: 0 | 1): HallAction[] {
  // The check runs when an entry is pressed, not when the menu is built, so users without the
  // right still see the entry and get a message.
  const ifManager = (press: () => unknown) => () =>
    canManage(membership) ? press() : toast('暂无权限！', { icon: 'fail' })
  const manage = () => open('/pages-kvr/zor/jiazutang/qinyouUser2', { type: 1, citangID: citangId })
  const edit = () =>
    open('/pages-kvr/zor/huaientang/xiugaihuaientang', { citangId, type: membership?.type ?? 1, types: '' })
  const remind = () => open('/pages-kvr/zor/huaientang/jishitixing', { citangId, type: kind })
  return [
    { text: t('jisi.relativesManagement'), press: ifManager(manage) },
    { text: t('jisi.editInfo'), press: edit },
    { text: t('jisi.inviteFriends'), press: ifManager(() => openInviteSheet({ kind: 'memorial', hallId: citangId })) },
    { text: t('jisi.ancestralReminder'), press: remind },
  ]
}
