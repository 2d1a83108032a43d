import type { ChosenIndustry, Industry } from 'records/frs/partners'
import { dataOf } from '@/common/answers'
import type { TreeNode } from '@/components/pick/tree'
import { requsetFrs } from '@/utils/requset'

declare module '@/common/handover' {
  interface Events {
    /** The industries of an entry, as their page was left. */
    hangyes: ChosenIndustry[]
  }
}

/** Industries with their parts, for a `tree-chooser`. */
export async function loadIndustries(): Promise<TreeNode[]> {
  const { list } = dataOf(await requsetFrs<{ list: Industry[] }>({ url: 'api/industry/all', method: 'GET' }))
  return list.map(({ id, name, sonIndustryList: children }) => ({ id, name, children }))
}

export const industryNames = (industries: ChosenIndustry[]) => industries.map(({ name }) => name).join()
