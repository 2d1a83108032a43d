import type { LaunchArguments } from 'contract/vj/push'
import { navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { requsetKvr } from '@/utils/requset'
import { readAccount } from './accounts'
import { dataOf } from './answers'
import { isGuest, userId } from './session'

/**
 * The parameters of an invitation to a hall. SMS links don't name the hall: the backend finds it by the phone number.
 */
type HallCard = Pick<LaunchArguments, 'id' | 'leixing' | 'inviteUser'>
declare module '@/platform/storage' {
  interface Stored {
    hallInvitation: HallCard
  }
}
/** Stored for the phone, not for the user, who may have to register first. */
const KEPT = 'hallInvitation'
const RELATIVE = 11

/**
 * Opens the hall of an invitation, or the invitations if the user still has to accept this one. Guests have to log in
 * first: the invitation is stored until then.
 */
export async function followInvitation(followed?: HallCard) {
  if (followed) storage.set(KEPT, followed)
  const card = storage.get(KEPT)
  if (!card || isGuest()) return
  const { id, leixing, inviteUser = '' } = card
  try {
    if (id) {
      const data = { userId: inviteUser, phone: (await readAccount()).username, id }
      // A refusal doesn't matter here: the user is already a member or has no invitation, which the hall's page shows.
      await (Number(leixing) === 1
        ? requsetKvr({ url: 'JST/addInviteJST', method: 'GET', data })
        : requsetKvr({ url: 'ct/addInviteCT', method: 'GET', data }))
    }
    const asked = dataOf(await requsetKvr({ url: 'invite/searchList', data: { userid: userId('kvr') } })) ?? []
    storage.remove(KEPT)
    const isOpen = asked.some(
      ({ type, state, ji_si_tang_id: hall }) =>
        Number(type) !== RELATIVE && !Number(state) && (!id || String(hall) === String(id)),
    )
    if (isOpen) await navigateTo('/pages-kvr/message/messagetongzhi')
    else if (id) await navigateTo('/pages-kvr/zor/jisi/jishi', { type: leixing, id })
  } catch {
    // The invitation is still stored, so the next call tries again.
  }
}
