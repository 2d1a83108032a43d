/*
 * Defines the filters for lists of providers and turns their values into request parameters. A
 * value is a path of nodes from the top level down. `syncFilters` keeps department and illness
 * consistent after a change, and `queryOf` picks the ids out of the paths.
 */
import type { PageAsk } from 'contract/values'
import type { TreeNode } from '@/components/pick/tree'
import { cityTree } from '@/components/region/cities'
import { departmentTree, illnessTree } from './departments'
import type { Filter, ActiveFilters } from './filter-bar.vue'

export const cities: Filter = { name: 'city', text: '全国', load: () => cityTree('zvra', { whole: true }) }
export const departments: Filter = { name: 'department', text: '科室', load: departmentTree }
export const illnesses: Filter = { name: 'illness', text: '疾病', load: illnessTree }

/** Selecting an illness also selects its department. Selecting a department clears the illness. */
export function syncFilters(previous: ActiveFilters, current: ActiveFilters): ActiveFilters {
  // The first two steps of an illness path are its department and subdepartment: 内科, 心内科, 高血压
  // selects 内科, 心内科. Paths are compared by identity, not by their ids.
  if (current.illness !== previous.illness && current.illness)
    return { ...current, department: current.illness.slice(0, 2) }
  if (current.department !== previous.department) return { ...current, illness: undefined }
  return current
}

export const idOf = (node?: TreeNode) => node && String(node.id)
export function queryOf({ city, department, illness }: ActiveFilters) {
  // A city path must have a second step. The province comes from the city's first two digits:
  // 320500 gives 320000.
  const cityId = city && String(city[1].id)
  const [keshi, part] = department ?? []
  return {
    cityId,
    provinceId: cityId && cityId.slice(0, 2) + '0000',
    keshiIds: idOf(keshi),
    industryId: idOf(part),
    jibingId: idOf(illness?.[2]),
  }
}

export type ProviderQuery = PageAsk & { name: string } & ReturnType<typeof queryOf>
