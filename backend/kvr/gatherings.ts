import { Refusal } from '../shared/request/area'

export type HallKind = 'memorial' | 'ancestral'

/**
 * Where people gather: a hall, or the altar of a tablet in it. An altar has the id of its hall or tablet. Everyone may
 * come to public halls and to the founders of surnames.
 */
export interface Gathering {
  /** The hall whose members may come. */
  hallId: string
  kind: HallKind | 'public' | 'founder'
  /** The person who is remembered, or the surname of a family. */
  name: string
}

const kinds: ((id: string) => Gathering | undefined)[] = []
/** Who keeps halls or tablets finds them here for all others. */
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
