import type { Department } from 'contract/zvra/departments'

/** Names of the parts of all departments that someone belongs to. */
export const partsOf = (departments?: Department[] | null) =>
  (departments || []).flatMap(({ sonList }) => sonList || []).map(({ name }) => name)
