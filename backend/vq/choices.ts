import { area } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { companies, ENTERPRISE } from './companies'

const { publicRoute } = area('vq')

/** Amounts in yuan to choose from: salaries for positions, prices for services. */
const amounts = {
  work: [3000, 4000, 5000, 6000, 7000, 8000, 10000, 12000, 15000, 18000, 20000, 25000, 30000, 40000, 50000],
  service: [30, 50, 80, 100, 150, 200, 300, 500, 800, 1000, 1500, 2000, 3000, 5000, 8000, 10000],
}
const keywords = {
  work: '五险一金 包吃住 双休 年终奖 带薪年假 节日福利 弹性工作 晋升快 持证上岗 新手可带'.split(' '),
  service: '经验丰富 持证上岗 当天上门 免费检测 明码标价 工具自带 售后保障 准时守约'.split(' '),
}

function listsFor(me?: Person) {
  const kinds = me ? companies.find({ personId: me.id }).map(({ businessType }) => businessType) : []
  return { services: kinds.some((kind) => kind !== ENTERPRISE), work: !kinds.length || kinds.includes(ENTERPRISE) }
}
/** Owners of a company for home services can choose from salaries and prices. */
function amountsFor(me?: Person) {
  const choices = listsFor(me).services ? [...amounts.work, ...amounts.service] : amounts.work
  return [...new Set(choices)].toSorted((a, b) => a - b)
}

/** Lists the minimum salaries or prices to choose from. The highest amount can only be a maximum. */
publicRoute('GET zhaogongxinzi/getAll', ({ me }) =>
  amountsFor(me)
    .slice(0, -1)
    .map((money) => ({ id: String(money), money })),
)
publicRoute('POST zhaogongxinzi/getChildren', ({ me, data }) =>
  amountsFor(me)
    .filter((money) => money > Number(data.id))
    .map((money) => ({ money })),
)
publicRoute('GET CompanyPosition/getPositionKeyWorkList', ({ me }) => {
  const { services, work } = listsFor(me)
  return [...new Set([...(work ? keywords.work : []), ...(services ? keywords.service : [])])]
})
