import { Refusal } from '../shared/request/area'

export type HallKind = 'memorial' | 'ancestral'

/** Where relatives gather: a hall, or the altar of a tablet in it. An altar has the id of its hall or tablet. */
export interface Gathering {
  /** The hall whose members may come. */
  hallId: string
  kind: HallKind
  /** The person who is remembered, or the surname of a family. */
  name: string
}

const kinds: ((id: string) => Gathering | undefined)[] = []
/** Who keeps halls or tablets finds them here for all others. */
export const findGatherings = (find: (id: string) => Gathering | undefined) => void kinds.push(find)

export function gatheringOf(given: unknown): Gathering {
  const id = String(given)
  for (const find of kinds) {
    const found = find(id)
    if (found) return found
  }
  throw new Refusal('该祠堂不存在或已删除')
}
