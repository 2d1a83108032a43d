/** An illness, or a part of the body that is cared for. */
export interface Illness {
  id: string
  name: string
}
export interface SubDepartment extends Illness {
  jibingList: Illness[]
}
/** Departments as hospitals have them, with what each treats. Providers are told with their own part of the tree. */
export interface Department extends Illness {
  sonList: SubDepartment[]
}

/** Names of the parts of all departments that someone belongs to. */
export const partsOf = (departments?: { sonList?: { name: string }[] | null }[] | null) =>
  (departments ?? []).flatMap(({ sonList }) => sonList ?? []).map(({ name }) => name)
