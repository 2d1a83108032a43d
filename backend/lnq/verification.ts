import { area, Refusal } from '../shared/request/area'
import { identities, isCardBack, readCard } from '../vj/real-name'
import { OPEN, requests } from './consent'
import { sendNews } from './events'
import { cardOf } from './matchmakers'
import { changeProfile, profileOf } from './profiles'

const { route } = area('lnq')

/**
 * Identity verification of the account, shared by all mini-apps. Before it is done, returns the card from an
 * application as a matchmaker.
 */
route('GET user/myUserAuth', ({ me }) => {
  const known = identities.first({ personId: me.id })
  if (!known) return cardOf(me)
  const { name, idCard, positiveIdentity, negativeIdentity } = known
  return { realName: name, cardNo: idCard, cardPic1: positiveIdentity, cardPic2: negativeIdentity }
})
route('POST user/ocrIdcard', async (call) => {
  const { side, imageUrl } = call.data
  if (side !== 'back') return readCard(call, { positiveIdentity: imageUrl })
  if (!(await isCardBack(imageUrl, call))) throw new Refusal('请上传清晰的身份证国徽面')
  return null
})

const SETTLED = 2
route('POST user/removeSingle', ({ me }) => {
  if (Number(profileOf(me.id).isSingle) === SETTLED) throw new Refusal('您已脱单')
  changeProfile(me.id, { isSingle: SETTLED })
  // Delete pending requests from and to a user who is no longer single.
  const sides = [{ personId: me.id }, { askedId: me.id }]
  for (const { id, personId, askedId } of sides.flatMap((side) => requests.find({ ...side, status: OPEN }))) {
    requests.remove({ id })
    sendNews(personId === me.id ? askedId : personId)
  }
})
