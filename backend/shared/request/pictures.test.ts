import { expect, test } from 'vitest'
import type { Person } from './people'
import { inTurn, unpack } from './pictures'

test('one picture is drawn at a time, and who sends many keeps others waiting for one of them only', async () => {
  const [many, one] = [{ id: 'many' }, { id: 'one' }] as Person[]
  const steps: string[] = []
  const draw = (who: Person, name: string) =>
    inTurn(who, () =>
      unpack('public/favicon.png', async (picture) => {
        steps.push(`${name} begins`)
        await picture.resize(8).toBuffer()
        steps.push(`${name} ends`)
      }),
    )
  const broken = inTurn(many, () => unpack('none.png', (picture) => picture.toBuffer()))
  await Promise.all([expect(broken).rejects.toThrow(), draw(many, '1'), draw(many, '2'), draw(one, 'other')])
  expect(steps).toEqual(['other', '1', '2'].flatMap((name) => [`${name} begins`, `${name} ends`]))
})
