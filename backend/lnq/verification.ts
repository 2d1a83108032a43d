import { area, Refusal } from '../shared/request/area'
import { identities, readCard } from '../vj/real-name'
import { OPEN, requests } from './consent'
import { tellNews } from './line'
import { changeProfile, profileOf } from './profiles'

const { on } = area('lnq')

/** The account's own papers: a name is checked once for all mini-apps. */
on('GET user/myUserAuth', ({ me }) => {
  const known = identities.first({ personId: me.id })
  if (!known) return null
  const { name, idCard, positiveIdentity, negativeIdentity } = known
  return { realName: name, cardNo: idCard, cardPic1: positiveIdentity, cardPic2: negativeIdentity }
})
on('POST user/ocrIdcard', ({ me, data }) =>
  data.side === 'back' ? null : readCard(me, { positiveIdentity: data.imageUrl }),
)

const SETTLED = 2
on('POST user/removeSingle', ({ me }) => {
  if (Number(profileOf(me.id).isSingle) === SETTLED) throw new Refusal('您已脱单')
  changeProfile(me.id, { isSingle: SETTLED })
  // Nobody shows anything to who has found someone, and the other way round.
  const sides = [{ personId: me.id }, { askedId: me.id }]
  for (const { id, personId, askedId } of sides.flatMap((side) => requests.find({ ...side, status: OPEN }))) {
    requests.remove({ id })
    tellNews(personId === me.id ? askedId : personId)
  }
})
