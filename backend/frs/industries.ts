import type { ChosenIndustry, Industry } from 'contract/frs/industries'
import { area, type Data } from '../shared/request/area'

/** Ids depend on the position: add new entries at the end of a line or of the list. */
const industryList: [name: string, parts: string][] = [
  ['餐饮食品', '茶饮咖啡 小吃快餐 火锅烧烤 烘焙甜品 中央厨房 食品加工'],
  ['社区服务', '家政保洁 维修安装 社区团购 洗护养护 宠物服务'],
  ['健康养老', '社区养老 适老化改造 健康管理 康复器具 中医理疗'],
  ['教育培训', '职业培训 素质教育 托育早教 研学旅行 在线课程'],
  ['科技互联网', '企业软件 人工智能 智能硬件 数据服务 小程序开发'],
  ['智能制造', '工业机器人 精密加工 新材料 节能设备 检测仪器'],
  ['文化创意', '文创产品 短视频 展览活动 出版阅读 品牌设计'],
  ['农业乡村', '生态种植 畜牧水产 农产品电商 乡村旅游 农业机械'],
  ['商贸零售', '连锁便利 跨境电商 直播电商 母婴用品 服装鞋帽'],
  ['酒店旅游', '精品民宿 连锁酒店 景区运营 户外营地 旅行服务'],
  ['物流运输', '同城配送 冷链物流 仓储服务 跨境物流'],
  ['新能源环保', '光伏储能 充电设施 垃圾分类 节能改造'],
]
export const industryNames = industryList.map(([name]) => name)

const industries = industryList.map(([name, parts], index): Industry => {
  const id = (index + 1) * 100
  return {
    name,
    id: String(id),
    sonIndustryList: parts.split(' ').map((name, index) => ({ name, id: String(id + index + 1) })),
  }
})
const MAX_SUB_INDUSTRIES = 3

/** Returns the ids of the sub-industries chosen in a form, up to three for each industry. */
export function selectedSubIndustries({ industryIdList }: Data): string[] {
  const sentIndustries: Data[] = Array.isArray(industryIdList) ? industryIdList : []
  const ids = sentIndustries.flatMap((industry) => {
    const parts = industry?.selectedErji ?? industry?.sonIndustryList
    return Array.isArray(parts) ? parts.map((part) => String(part?.id)) : []
  })
  return industries.flatMap(({ sonIndustryList }) =>
    sonIndustryList
      .map(({ id }) => id)
      .filter((id) => ids.includes(id))
      .slice(0, MAX_SUB_INDUSTRIES),
  )
}
export const groupByIndustry = (parts: string[]): ChosenIndustry[] =>
  industries
    .map(({ id, name, sonIndustryList }) => ({
      id,
      name,
      selectedErji: sonIndustryList.filter(({ id }) => parts.includes(id)),
    }))
    .filter(({ selectedErji }) => selectedErji.length)

export const subIndustriesOf = (industryId: unknown) =>
  industries.find(({ id }) => id === String(industryId))?.sonIndustryList.map(({ id }) => id) ?? []

/** Returns the industries for which `isIncluded` returns true. `parts` are the ids of an industry's sub-industries. */
export const industriesWhere = (isIncluded: (parts: string[]) => boolean) =>
  industries.filter(({ id }) => isIncluded(subIndustriesOf(id))).map(({ id, name }) => ({ id, name }))

area('frs').publicRoute('GET api/industry/all', () => ({ list: industries }))
