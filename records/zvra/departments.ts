/*
 * Flattens departments into the names of their subdepartments; missing lists count as empty.
 */
import type { Department } from 'contract/zvra/departments'

export const subdepartmentNames = (departments?: Department[] | null) =>
  (departments || []).flatMap(({ sonList }) => sonList || []).map(({ name }) => name)
