import { seed } from '../shared/store/seeds'
import { identities } from '../vj/real-name'
import { cardOf, seededPerson } from './people'

seed(() => {
  const { id, nickname, sex } = seededPerson(1)
  identities.add({
    personId: id,
    name: nickname,
    // No real identity card has this number: the district code 320599 doesn't exist.
    idCard: '320599198804120017',
    positiveIdentity: cardOf(sex).front,
    negativeIdentity: cardOf(sex).back,
    status: 1,
  })
})
