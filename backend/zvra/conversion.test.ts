/*
 * Opens one store file with rising versions to check that exact positions are coarsened once and
 * then left alone.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { closeStore, openStore, writtenRecords } from '../shared/store'
import './places'
import { providers } from './providers'

test('exact positions of earlier versions are replaced, rough ones and missing ones stay', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'conversion-')), 'novaru.db')
  openStore(file, 1)
  // Four decimals are exact and move to the middle of their 0.01 degree cell: 31.3169 becomes
  // 31.315. Two decimals are rough and stay, as does a provider without a position.
  const positions = [{ latitude: 31.3169, longitude: 120.6353 }, { latitude: 31.3, longitude: 120.62 }, {}]
  const ids = positions.map((position) => providers.add({ departments: [], ...position } as never).id)
  closeStore()

  // Version 3 repeats the conversion on converted data, which must write nothing.
  for (const version of [2, 3]) {
    openStore(file, version)
    const found = ids.map((id) => providers.get(id)!)
    expect(found.map(({ latitude, longitude }) => [latitude, longitude])).toEqual([
      [31.315, 120.635],
      [31.3, 120.62],
      [undefined, undefined],
    ])
    // Only exact positions are written, and only once.
    expect(writtenRecords().length).toBe(version === 2 ? 1 : 0)
    closeStore()
  }
})
