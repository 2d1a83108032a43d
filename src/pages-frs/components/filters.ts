/*
 * Defines the filters for partner lists, the event that carries them, and a fresh empty set with
 * its own arrays.
 */
import type { TreeNode } from '@/components/pick/tree'

export type Condition = 'industry' | 'money' | 'time' | 'jingyan' | 'city'
export type PartnerFilters = Record<Condition, TreeNode[]>
declare module '@/common/handover' {
  interface Events {
    hangyessx: PartnerFilters
  }
}

export const noFilters = (): PartnerFilters => ({ industry: [], money: [], time: [], jingyan: [], city: [] })
