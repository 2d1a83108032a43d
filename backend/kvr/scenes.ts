import type { HallScene } from 'contract/kvr/halls'
import { area } from '../shared/request/area'
import type { HallKind } from './gatherings'

const { open } = area('kvr')

/** The buildings that a hall can stand in, plain to rich. Both kinds of halls have the same. */
const buildings = ['1', '2', '3', '4']
export const FIRST_BUILDING = buildings[0]

const picture = (name: string) => `/seed/halls/${name}`

/** What a hall looks like; an ancestral one is built of three tiers, which carry its name. */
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
open('GET background/allImg', () => [
  ...new Set(
    buildings.flatMap((buildId) =>
      (['memorial', 'ancestral'] as const).flatMap((kind) => Object.values(sceneOf(kind, buildId)).filter(isPicture)),
    ),
  ),
])
