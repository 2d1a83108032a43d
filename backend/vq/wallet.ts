import { Reply, type Paths } from '../shared/area'
import { purse, yuan } from '../shared/purse'

/** What members own in the services mini-app. */
export function wallet({ on }: Paths) {
  const money = purse('vq')
  on('memberMoneyRecord/searchByMidZhangDan', ({ me }) => {
    return new Reply('操作成功', undefined, { money: yuan(money.balance(me.id)) })
  })
}
