/*
 * Checks that opening the store creates missing reminders for spouses' death days, and does so
 * only once, by opening one database file three times.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { closeStore, openStore } from '../shared/store'
import { createHall } from './halls'
import { riteDays } from './rite-days'
import { spouses } from './spouses'

test('spouses of earlier versions get a reminder once', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'conversion-')), 'novaru.db')
  openStore(file, 1)
  const hallId = createHall('1', { name: '许曼云', death: '2020-2-29' } as never)
  // Rows without `spouseId` stand for the data of earlier versions.
  for (const { id } of riteDays.find()) riteDays.change(id, { spouseId: undefined })
  spouses.add({ deadId: hallId, name: '陆清', death: '2001-5-1' } as never)
  const count = riteDays.count()
  closeStore()

  const spouseDay = { hallId, date: '2001-05-01' }
  openStore(file, 2)
  expect([riteDays.count(), riteDays.count(spouseDay)]).toEqual([count + 1, 1])
  // If the next opening converted the spouse again, the count would be `count + 1` instead of
  // `count`.
  riteDays.remove(spouseDay)
  closeStore()
  openStore(file, 3)
  expect(riteDays.count()).toBe(count)
  closeStore()
})
