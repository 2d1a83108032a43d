import { seed } from '../shared/seeds'
import { identities } from '../vj/real-name'
import { seededPerson } from './people'

seed('identities', () => {
  const { id, nickname } = seededPerson(1)
  identities.add({
    personId: id,
    name: nickname,
    // The last digit is wrong on purpose: no real card has this number.
    idCard: '320508198804120015',
    positiveIdentity: '/pages-frs/static/usericon/sfzzm.png',
    negativeIdentity: '/pages-frs/static/usericon/sfzfm.png',
    status: 1,
  })
})
