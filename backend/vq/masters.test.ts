/*
 * Checks the conversion of stored masters by opening one file twice, first as version 1 and then
 * as version 2. The records are added in between, so only the second opening can convert them.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { closeStore, openStore } from '../shared/store'
import { masters } from './masters'

test('masters whose position an earlier version did not know get the centre of their district', () => {
  const folder = mkdtempSync(join(tmpdir(), 'novaru-'))
  const file = join(folder, 'test.db')
  const master = {
    personId: '1',
    name: '何新',
    header: '',
    phone: '',
    xueli: '高中',
    experience: '',
    skillIntro: '',
  } as const
  const known = { latitude: 31.3169, longitude: 120.6353 }
  const add = (place: object) =>
    masters.add({
      ...master,
      xianCode: '320303',
      latitude: 0,
      longitude: 0,
      wtSidList: [],
      isSpecial: 0,
      approved: true,
      ...place,
    }).id
  openStore(file, 1)
  // The first master has zeros for its position and must get the centre of its district. The
  // second is in the same district but has a position of its own, which must stay.
  const ids = [add({}), add(known)]
  closeStore()
  openStore(file, 2)
  expect(masters.get(ids[0])).toMatchObject({ latitude: 34.25, longitude: 117.25 })
  expect(masters.get(ids[1])).toMatchObject(known)
  // Searching nearby has to use the converted position as well, or the first master wouldn't be
  // the nearest.
  expect(masters.find({}, { near: { latitude: 34.2, longitude: 117.2 } })[0].id).toBe(ids[0])
  // The file is closed before its folder is removed, as some systems don't delete open files.
  closeStore()
  rmSync(folder, { recursive: true })
})
