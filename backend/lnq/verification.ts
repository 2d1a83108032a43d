/*
 * Handles identity cards and the end of a user's search for a partner. Card pictures are only
 * checked or read here, and the stored details come from other modules. Leaving the search changes
 * the profile first and then clears the open requests.
 */
import { area, Refusal } from '../shared/request/area'
import { identities, isCardBack, readCard } from '../vj/real-name'
import { PENDING, requests } from './consent'
import { sendNews } from './events'
import { identityCardOf } from './matchmakers'
import { changeProfile, profileOf } from './profiles'

const { route } = area('lnq')

/** Returns the identity card from the identity check or, without one, from the application as a matchmaker. */
route('GET user/myUserAuth', ({ me }) => {
  const identity = identities.first({ personId: me.id })
  if (!identity) return identityCardOf(me)
  const { name, idCard, positiveIdentity, negativeIdentity } = identity
  return { realName: name, cardNo: idCard, cardPic1: positiveIdentity, cardPic2: negativeIdentity }
})
route('POST user/ocrIdcard', async (request) => {
  const { side, imageUrl } = request.data
  // Any side but 'back' is read as the front, which carries the personal details. The back only
  // has to be recognised, so success returns no data.
  if (side !== 'back') return readCard(request, { positiveIdentity: imageUrl })
  if (!(await isCardBack(imageUrl, request))) throw new Refusal('请上传清晰的身份证国徽面')
  return null
})

const SETTLED = 2
route('POST user/removeSingle', ({ me }) => {
  if (Number(profileOf(me.id).isSingle) === SETTLED) throw new Refusal('您已脱单')
  changeProfile(me.id, { isSingle: SETTLED })
  // Delete the pending requests from and to this user.
  const directions = [{ personId: me.id }, { askedId: me.id }]
  // `flatMap` collects the requests of both directions before the loop starts, so removing them
  // doesn't disturb the iteration.
  for (const { id, personId, askedId } of directions.flatMap((side) => requests.find({ ...side, status: PENDING }))) {
    requests.remove({ id })
    // The news go to the other person of the request, whichever side this user was on.
    sendNews(personId === me.id ? askedId : personId)
  }
})
