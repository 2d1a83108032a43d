import type { LaunchArguments } from 'contract/vj/push'
import { navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { requsetKvr } from '@/utils/requset'
import { readAccount } from './accounts'
import { dataOf } from './answers'
import { isGuest, userId } from './session'

/** What a link into a hall names. A text message only says that there is one: the hall is known by the phone number. */
type HallCard = Pick<LaunchArguments, 'id' | 'leixing' | 'inviteUser'>
declare module '@/platform/storage' {
  interface Stored {
    hallInvitation: HallCard
  }
}
/** The phone's, not its user's: who follows a link may have to register first. */
const KEPT = 'hallInvitation'
const RELATIVE = 11

/** Leads whoever has followed a link into a hall there, or to the question whether they join it; once they are logged in. */
export async function followInvitation(followed?: HallCard) {
  if (followed) storage.set(KEPT, followed)
  const card = storage.get(KEPT)
  if (!card || isGuest()) return
  const { id, leixing, inviteUser = '' } = card
  try {
    if (id) {
      const data = { userId: inviteUser, phone: (await readAccount()).username, id }
      // Who is there already is refused, and so is whom nobody has invited: the hall itself says so.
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
    // Without a line it waits for the next time.
  }
}
