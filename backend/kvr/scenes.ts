import type { HallScene } from 'contract/kvr/halls'
import { area } from '../shared/request/area'
import type { HallKind } from './gatherings'

const { publicRoute } = area('kvr')

/** Buildings for both types of halls, from simple to rich. */
const buildings = ['1', '2', '3', '4']
export const FIRST_BUILDING = buildings[0]

const picture = (name: string) => `/seed/halls/${name}`

/**
 * Returns the pictures of a hall. The building is a single picture for memorial halls, and three for ancestral halls:
 * roof, name and base.
 */
export function sceneOf(kind: HallKind, buildId = FIRST_BUILDING): HallScene {
  const of = (part: string, type = 'png') => picture(`${part}-${buildId}.${type}`)
  return {
    buildId,
    ...(kind === 'memorial'
      ? { building1: of('hall') }
      : { building1: of('roof'), building2: of('name'), building3: of('base') }),
    waijingbeijing: of('outside', 'jpg'),
    background: picture('glow.png'),
    neijingyibeijing: of('inside', 'jpg'),
    neijingyizhuozi: of('table'),
    neijingerbeijing: of('inside', 'jpg'),
    neijingerxiangkuang: of('frame'),
    neijingerzhuozi: of('table'),
  }
}

const isPicture = (value: unknown): value is string => String(value).startsWith('/')
publicRoute('GET background/allImg', () => [
  ...new Set(
    buildings.flatMap((buildId) =>
      (['memorial', 'ancestral'] as const).flatMap((kind) => Object.values(sceneOf(kind, buildId)).filter(isPicture)),
    ),
  ),
])
