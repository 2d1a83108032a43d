import type { HallMember, HallScene } from 'contract/kvr/halls'
import { dataOf } from '@/common/answers'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { requsetKvr } from '@/utils/requset'
import type { HallAction } from './hall-menu.vue'
import { inviteInto } from './invite'
import { canManage, ownPlace } from './places'

const FADE = { animation: 'fade', duration: 0 } as const
const open = (url: string, query: object) => navigateTo(url, query, FADE)

/** A memorial hall with the user's data. */
export interface SeenHall {
  id: string
  scene: HallScene
  /** Whether today is one of its rite days. */
  glows: boolean
  /** The user's membership in the hall; undefined for visitors. */
  place?: HallMember
}
export async function readHall(id: string): Promise<SeenHall> {
  const [scene, glows, place] = await Promise.all([
    requsetKvr({ url: 'JST/queryJstBuild', method: 'GET', data: { jiSiTangId: id } }).then(dataOf),
    glowsToday(id),
    ownPlace(id),
  ])
  return { id, scene, glows, place }
}
export const glowsToday = (id: string) =>
  requsetKvr({ url: 'JieRi/shine', method: 'GET', data: { id, userId: userId('kvr') } }).then(
    ({ data }) => Number(data) === 1,
    () => false,
  )

export const enterHall = ({ id: citangID, place }: SeenHall) =>
  open('/pages-kvr/jisi/jisi1', { type: 1, citangID, isXiugai: Number(canManage(place)), types: place?.type ?? 1 })
export const decorate = (type: 1 | 2, id: string) => open('/pages-kvr/zor/jisi/jianzhulist', { type, id })

/** Returns the menu of a memorial hall for its members. `kind` is passed to the page with the reminders. */
export function hallActions({ id: citangId, place }: SeenHall, kind: 0 | 1): HallAction[] {
  const ifKept = (press: () => unknown) => () => (canManage(place) ? press() : toast('暂无权限！', { icon: 'fail' }))
  const manage = () => open('/pages-kvr/zor/jiazutang/qinyouUser2', { type: 1, citangID: citangId })
  const edit = () => open('/pages-kvr/zor/huaientang/xiugaihuaientang', { citangId, type: place?.type ?? 1, types: '' })
  const remind = () => open('/pages-kvr/zor/huaientang/jishitixing', { citangId, type: kind })
  return [
    { text: t('jisi.relativesManagement'), press: ifKept(manage) },
    { text: t('jisi.editInfo'), press: edit },
    { text: t('jisi.inviteFriends'), press: ifKept(() => inviteInto({ kind: 'memorial', hallId: citangId })) },
    { text: t('jisi.ancestralReminder'), press: remind },
  ]
}
