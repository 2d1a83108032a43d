import type { LaunchArguments } from 'contract/vj/push'
import { navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { requsetKvr } from '@/utils/requset'
import { readAccount } from './accounts'
import { dataOf } from './responses'
import { isGuest, userId } from './session'

/** Parameters of a link that invites the user to a memorial or ancestral hall. */
type Invitation = Pick<LaunchArguments, 'id' | 'leixing' | 'inviteUser'>
declare module '@/platform/storage' {
  interface Stored {
    hallInvitation: Invitation
  }
}
/** Not in `userStorage`, as the user may have to register or log in first. */
const STORAGE_KEY = 'hallInvitation'
const RELATIVE = 11

/**
 * Opens the hall of an invitation, or the list of invitations if the user hasn't accepted it yet. For guests, stores
 * the invitation until they have logged in.
 */
export async function followInvitation(invitation?: Invitation) {
  if (invitation) storage.set(STORAGE_KEY, invitation)
  const pendingInvitation = storage.get(STORAGE_KEY)
  if (!pendingInvitation || isGuest()) return
  const { id, leixing, inviteUser = '' } = pendingInvitation
  try {
    if (id) {
      const data = { userId: inviteUser, phone: (await readAccount()).username, id }
      // Ignores refusals, for example because the user is already a member.
      await (Number(leixing) === 1
        ? requsetKvr({ url: 'JST/addInviteJST', method: 'GET', data })
        : requsetKvr({ url: 'ct/addInviteCT', method: 'GET', data }))
    }
    const invitations = dataOf(await requsetKvr({ url: 'invite/searchList', data: { userid: userId('kvr') } })) ?? []
    storage.remove(STORAGE_KEY)
    const isUnanswered = invitations.some(
      ({ type, state, ji_si_tang_id: hall }) =>
        Number(type) !== RELATIVE && !Number(state) && (!id || String(hall) === String(id)),
    )
    if (isUnanswered) await navigateTo('/pages-kvr/message/messagetongzhi')
    else if (id) await navigateTo('/pages-kvr/zor/jisi/jishi', { type: leixing, id })
  } catch {
    // The invitation is still stored, so the next call tries again.
  }
}
