import { Refusal } from '../shared/request/area'

export type HallKind = 'memorial' | 'ancestral'

/**
 * A hall, or an altar in it. Altars have the same id as their hall or tablet. Public halls and founders are open to
 * everyone.
 */
export interface Gathering {
  /** Hall whose members have access. */
  hallId: string
  kind: HallKind | 'public' | 'founder'
  /** Name of the deceased, or surname of the family. */
  name: string
}

const kinds: ((id: string) => Gathering | undefined)[] = []
/** Registers a function that finds halls or altars of one type by id. */
export const findGatherings = (find: (id: string) => Gathering | undefined) => void kinds.push(find)

export function knownGathering(id: string): Gathering | undefined {
  for (const find of kinds) {
    const found = find(id)
    if (found) return found
  }
}
export function gatheringOf(id: unknown): Gathering {
  const found = knownGathering(String(id))
  if (!found) throw new Refusal('该祠堂不存在或已删除')
  return found
}
