/*
 * Loads the departments once for all callers and reshapes them for pickers and requests.
 * `loadDepartments` shares one promise and fills `departments` when it resolves. From the same
 * list, `withParts` builds a tree of two levels and `illnessTree` one of three, while `idsOf`
 * strips a choice down for sending.
 */
import type { Department, DepartmentChoice } from 'contract/zvra/departments'
import { shallowRef } from 'vue'
import { rowsOf } from '@/common/responses'
import type { TreeNode } from '@/components/pick/tree'
import { requsetFrs } from '@/utils/requset'

let departmentsRequest: Promise<Department[]> | undefined
export const departments = shallowRef<Department[]>([])

/** Loads the departments once. After a failure, the next call tries again. */
export function loadDepartments(): Promise<Department[]> {
  // The promise is stored before it settles, so calls made during loading share one request.
  if (!departmentsRequest) {
    departmentsRequest = requsetFrs({ url: 'zvra/keshi/all', method: 'GET' }).then((response) => rowsOf(response).rows)
    // Callers get the stored promise, not this one, so they still see a failure.
    departmentsRequest.then(
      (list) => (departments.value = list),
      () => (departmentsRequest = undefined),
    )
  }
  return departmentsRequest
}

export const withParts = (list: Department[]): TreeNode[] =>
  list.map(({ id, name, sonList }) => ({ id, name, children: (sonList ?? []).map(({ id, name }) => ({ id, name })) }))
export const departmentTree = async () => withParts(await loadDepartments())

export const illnessTree = async (): Promise<TreeNode[]> =>
  (await loadDepartments()).map(({ id, name, sonList }) => ({
    id,
    name,
    children: (sonList ?? []).map(({ id, name, jibingList }) => ({ id, name, children: jibingList ?? [] })),
  }))

/** Returns departments, subdepartments and illnesses as ids only. */
export const idsOf = (departmentsChosen: Department[]): DepartmentChoice[] =>
  departmentsChosen.flatMap(({ id, sonList }) => {
    const parts = (sonList ?? []).map(({ id, jibingList }) => ({
      id,
      jibingList: (jibingList ?? []).map(({ id }) => ({ id })),
    }))
    // The empty array makes flatMap drop a department without subdepartments.
    return parts.length ? { id, sonList: parts } : []
  })
