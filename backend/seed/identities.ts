import { seed } from '../shared/store/seeds'
import { identities } from '../vj/real-name'
import { seededPerson } from './people'

seed(() => {
  const { id, nickname } = seededPerson(1)
  identities.add({
    personId: id,
    name: nickname,
    // No district has the code 320599, so no real card has this number.
    idCard: '320599198804120017',
    positiveIdentity: '/pages-frs/static/usericon/sfzzm.png',
    negativeIdentity: '/pages-frs/static/usericon/sfzfm.png',
    status: 1,
  })
})
