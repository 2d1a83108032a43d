import type { Department } from 'records/zvra/departments'
import { dataOf } from '@/common/answers'
import type { TreeNode } from '@/components/pick/tree'
import { requsetFrs } from '@/utils/requset'

let kept: Promise<Department[]> | undefined

/** Departments with their parts and what each treats. Asked for once. */
export function loadDepartments(): Promise<Department[]> {
  if (!kept) {
    kept = requsetFrs<Department[]>({ url: 'zvra/keshi/all', method: 'GET' }).then(dataOf)
    kept.catch(() => (kept = undefined))
  }
  return kept
}

/** Down to a department's parts. */
export const departmentTree = async (): Promise<TreeNode[]> =>
  (await loadDepartments()).map(({ id, name, sonList }) => ({
    id,
    name,
    children: sonList.map(({ id, name }) => ({ id, name })),
  }))

/** Down to the illnesses. */
export const illnessTree = async (): Promise<TreeNode[]> =>
  (await loadDepartments()).map(({ id, name, sonList }) => ({
    id,
    name,
    children: sonList.map(({ id, name, jibingList: children }) => ({ id, name, children })),
  }))

/** The parts of all departments that someone belongs to. */
export const partsOf = (departments: Department[] = []) =>
  departments.flatMap(({ sonList }) => sonList.map(({ name }) => name))
