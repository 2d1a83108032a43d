import type { Department } from 'contract/zvra/departments'

/** Returns the names of all chosen subdepartments. */
export const subdepartmentNames = (departments?: Department[] | null) =>
  (departments || []).flatMap(({ sonList }) => sonList || []).map(({ name }) => name)
