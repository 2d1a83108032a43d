/*
 * Derives the picture paths of a hall from its kind and building number, and lists the paths of
 * all buildings for clients. Both use sceneOf, so a picture added there also appears in the list.
 */
import type { HallScene } from 'contract/kvr/halls'
import { area } from '../shared/request/area'
import type { HallKind } from './altars'

const { publicRoute } = area('kvr')

const buildings = ['1', '2', '3', '4']
export const FIRST_BUILDING = buildings[0]

const picture = (name: string) => `/seed/halls/${name}`

/** Returns the pictures of a hall, which depend on its building. */
export function sceneOf(kind: HallKind, buildId = FIRST_BUILDING): HallScene {
  // For building 2, the part "outside" with type "jpg" gives "/seed/halls/outside-2.jpg".
  const pictureOf = (part: string, type = 'png') => picture(`${part}-${buildId}.${type}`)
  return {
    buildId,
    ...(kind === 'memorial'
      ? { building1: pictureOf('hall') }
      : { building1: pictureOf('roof'), building2: pictureOf('name'), building3: pictureOf('base') }),
    waijingbeijing: pictureOf('outside', 'jpg'),
    background: picture('glow.png'),
    neijingyibeijing: pictureOf('inside', 'jpg'),
    neijingyizhuozi: pictureOf('table'),
    neijingerbeijing: pictureOf('inside', 'jpg'),
    neijingerxiangkuang: pictureOf('frame'),
    neijingerzhuozi: pictureOf('table'),
  }
}

/**
 * A scene also contains its building number, which must not end up among the paths.
 */
const isPicture = (value: unknown): value is string => String(value).startsWith('/')
// Several parts share a picture, and the glow is the same everywhere, so duplicates are dropped.
publicRoute('GET background/allImg', () => [
  ...new Set(
    buildings.flatMap((buildId) =>
      (['memorial', 'ancestral'] as const).flatMap((kind) => Object.values(sceneOf(kind, buildId)).filter(isPicture)),
    ),
  ),
])
