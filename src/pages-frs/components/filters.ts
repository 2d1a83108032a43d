import type { TreeNode } from '@/components/pick/tree'

export type Condition = 'industry' | 'money' | 'time' | 'jingyan' | 'city'
/** What a search for partners is narrowed down to, in the order of choice. */
export type PartnerFilters = Record<Condition, TreeNode[]>
declare module '@/common/handover' {
  interface Events {
    hangyessx: PartnerFilters
  }
}

export const noFilters = (): PartnerFilters => ({ industry: [], money: [], time: [], jingyan: [], city: [] })
