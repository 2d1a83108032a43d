import type { ChosenIndustry, IndustryPart } from 'contract/frs/industries'
import type { NeedIndustry } from 'contract/frs/needs'
import { rowsOf } from '@/common/responses'
import type { TreeNode } from '@/components/pick/tree'
import { requsetFrs } from '@/utils/requset'

declare module '@/common/handover' {
  interface Events {
    /** The chosen industries, sent when the user confirms them. */
    hangyes: ChosenIndustry[]
  }
}

export async function loadIndustries(): Promise<TreeNode[]> {
  const { rows } = rowsOf(await requsetFrs({ url: 'api/industry/all', method: 'GET' }))
  return rows.map(({ id, name, sonIndustryList }) => ({ id, name, children: sonIndustryList ?? [] }))
}

export const industryNames = (industries: IndustryPart[]) => industries.map(({ name }) => name).join()
/** Returns the chosen parts of an industry. */
export const partsOf = ({ selectedErji, sonIndustryList }: NeedIndustry) => selectedErji ?? sonIndustryList ?? []
/** Returns industries with their chosen parts, such as "餐饮食品·茶饮咖啡". */
export const industryTags = (industries?: NeedIndustry[] | null) =>
  (industries ?? []).flatMap((industry) => partsOf(industry).map(({ name }) => `${industry.name}·${name}`))
