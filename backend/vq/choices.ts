import { area } from '../shared/request/area'

const { open } = area('vq')

/** Lists from which positions and services are described. */
const steps = {
  work: [3000, 4000, 5000, 6000, 7000, 8000, 10000, 12000, 15000, 18000, 20000, 25000, 30000, 40000, 50000],
  service: [30, 50, 80, 100, 150, 200, 300, 500, 800, 1000, 1500, 2000, 3000, 5000, 8000, 10000],
}
const stepsOf = (of: unknown) => (of === 'service' ? steps.service : steps.work)

open('zhaogongxinzi/getAll', ({ data }) =>
  stepsOf(data.of)
    .slice(0, -1)
    .map((money, id) => ({ id, money: String(money) })),
)
/** The most that goes with a least. */
open('zhaogongxinzi/getChildren', ({ data }) =>
  stepsOf(data.of)
    .slice(Number(data.id) + 1)
    .map((money) => ({ money: String(money) })),
)

const words = {
  work: '五险一金 包吃住 双休 年终奖 带薪年假 节日福利 弹性工作 晋升快 持证上岗 新手可带',
  service: '经验丰富 持证上岗 当天上门 免费检测 明码标价 工具自带 售后保障 准时守约',
}
open('GET CompanyPosition/getPositionKeyWorkList', ({ data }) =>
  words[data.of === 'service' ? 'service' : 'work'].split(' '),
)
