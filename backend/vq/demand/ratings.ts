/*
 * Lists the ratings of one provider, page by page, together with the numbers for the app's tabs.
 * Ratings aren't stored apart: they are the orders in state `rated`, and `matchFor` builds the
 * condition that the list and the counts share.
 */
import type { Review } from 'contract/vq/reviews'
import { area, pagination } from '../../shared/request/area'
import { authorOf } from '../../shared/request/people'
import { oneOf } from '../../shared/store'
import { dayText } from '../../shared/time/times'
import { houseServices } from '../services'
import { demandOrders } from './order'

const { publicRoute } = area('vq')

const [BAD, GOOD] = [
  [1, 2],
  [3, 4],
]
/**
 * Ratings of a master or a company. `waiterId` can also be the id of a company's service. `type`: 1 bad, 2 good,
 * otherwise all.
 */
publicRoute('POST waiterServiceEvaluate/listByWaiterId', ({ data }) => {
  const id = String(data.waiterId)
  // An id that belongs to no service is taken as the provider's own.
  const providerId = houseServices.get(id)?.cid ?? id
  const matchFor = (scores?: number[]) => ({ providerId, state: 'rated' as const, score: scores && oneOf(scores) })
  // Type 1 gives scores 1 and 2. A missing type becomes `NaN`, finds no entry and so matches every
  // score.
  const match = matchFor([undefined, BAD, GOOD][Number(data.type)])
  const orders = demandOrders.find(match, { by: 'ratedAt', newest: true, ...pagination(data) })
  return {
    records: orders.map(({ personId, score, ratedAt }): Review => {
      const { header, nickname: nickName } = authorOf(personId)
      return { header, nickName, score, createTime: dayText(ratedAt) }
    }),
    total: demandOrders.count(match),
    count: demandOrders.count(matchFor()),
    goodCount: demandOrders.count(matchFor(GOOD)),
    badCount: demandOrders.count(matchFor(BAD)),
  }
})
