import { area, Reply } from '../shared/area'
import { purse, yuan } from '../shared/purse'

const { on } = area('vq')

/** What members own in the services mini-app. */
const money = purse('vq')
on('memberMoneyRecord/searchByMidZhangDan', ({ me }) => {
  return new Reply('操作成功', undefined, { money: yuan(money.balance(me.id)) })
})
