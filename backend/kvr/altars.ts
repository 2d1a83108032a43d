import { Refusal } from '../shared/request/area'

export type HallKind = 'memorial' | 'ancestral'

/** A place where users can make offerings to the deceased, such as a memorial hall. */
export interface Altar {
  /** Id of the hall. */
  hallId: string
  kind: HallKind | 'public' | 'founder'
  /** Name of the deceased, or surname of the family. */
  name: string
}

export const hallName = ({ kind, name }: Pick<Altar, 'kind' | 'name'>) =>
  kind === 'memorial' ? `${name}的怀恩堂` : `${name}氏祠堂`

const finders: ((id: string) => Altar | undefined)[] = []
export const registerAltars = (find: (id: string) => Altar | undefined) => void finders.push(find)

export function findAltar(id: string): Altar | undefined {
  for (const find of finders) {
    const altar = find(id)
    if (altar) return altar
  }
}
export function requireAltar(id: unknown): Altar {
  const altar = findAltar(String(id))
  if (!altar) throw new Refusal('该祠堂不存在或已删除')
  return altar
}
