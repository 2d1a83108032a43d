/*
 * Builds the groups of job categories from a short text catalogue and finds categories by id or
 * name. Ids follow from the order of the text, and positions keep them as `postId`. New entries
 * therefore belong at the end of a group and new groups at the end of the catalogue; inserting or
 * sorting would give stored ids another meaning.
 */
import type { PositionCategory } from 'contract/vq/positions'
import { area } from '../shared/request/area'

const { publicRoute } = area('vq')

/**
 * Entries are split at spaces, so a name can't contain one. A group has room for 99 entries before
 * its ids run into the next group's.
 */
const catalogue: Record<string, string> = {
  产品运营: '产品经理 产品总监 运营专员 运营实习生 活动策划 新媒体运营',
  设计影像: '用户界面设计师 视觉设计师 平面设计师 摄影师 短视频剪辑',
  技术研发: '前端工程师 后端工程师 测试工程师 数据分析师 实施顾问 研发助理',
  生产制造: '普工 数控操作工 模具师傅 质检员 设备装配工 机械工程师',
  餐饮: '餐厅服务员 中餐厨师 后厨帮工 面馆店长 咖啡师',
  酒店零售: '前厅接待 客房服务员 酒店工程维修 书店店员 收银员',
  仓储物流: '仓库管理员 分拣员 仓储主管 配送司机 快递员',
  行政人事: '行政前台 人事专员 客服专员 文员 会计',
  销售市场: '商务拓展 课程顾问 带货主播 销售代表',
  教育出版: '兼职助教 教务助理 绘本老师 图书编辑 职业规划师',
}

/** Groups have the ids 100, 200 …, and the entries of the first group 101, 102 … */
export const categoryGroups = Object.entries(catalogue).map(([name, entries], groupIndex) => ({
  id: String((groupIndex + 1) * 100),
  name,
  entries: entries.split(' ').map((entry, index): PositionCategory => ({
    id: String((groupIndex + 1) * 100 + index + 1),
    name: entry,
  })),
}))
const categories = categoryGroups.flatMap(({ entries }) => entries)
export const categoryById = (id: unknown) => categories.find((category) => category.id === String(id))
/**
 * Throws a plain error instead of returning undefined, unlike `categoryById`.
 */
export function positionCategoryNamed(name: string): PositionCategory {
  const found = categories.find((category) => category.name === name)
  if (!found) throw new Error(`There is no position ${name}`)
  return found
}

/** Returns the groups of position categories, and the categories in the selected group. */
publicRoute(
  'POST resume/selectzhuanye1',
  ({ data }) => {
    // An unknown or missing id selects the first group, so `erji` always has entries to show.
    const group = categoryGroups.find(({ id }) => id === String(data.id)) ?? categoryGroups[0]
    return { yiji: categoryGroups.map(({ id, name }) => ({ id, name })), erji: group.entries }
  },
  'form',
)
