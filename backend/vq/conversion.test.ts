/*
 * Writes records in the form of earlier versions, closes the store and reopens it with higher
 * version numbers to check what the conversions make of them. The imports of the modules matter
 * even where nothing is taken from them, as they register their tables and conversions when
 * loaded.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { visiblePhone } from '../shared/person/phone-numbers'
import { addPerson, people } from '../shared/request/people'
import { closeStore, openStore, tables } from '../shared/store'
import { companies, ENTERPRISE } from './companies'
import { blockedRecruiters } from './resume-privacy'
import './shared-phones'

test('blocked companies, shared phone numbers and default nicknames of earlier versions are converted', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'conversion-')), 'novaru.db')
  openStore(file, 1)
  const [seeker, mover, renamed, other] = [1, 2, 3, 4].map((number) => addPerson({ phone: `1360000000${number}` }))
  // Leaves out `names`, as that is how the conversion recognises an old company.
  const add = ({ id: personId }: typeof mover, fullName: string, formerNames?: string[]) =>
    companies.add({ personId, businessType: ENTERPRISE, citycode: '', fullName, formerNames } as never)
  const { id } = add(mover, '新名有限公司')
  add(renamed, '另一家有限公司', ['旧名(苏州)有限公司'])
  add(other, '新名有限公司')
  const mark = (kind: string, personId: string, targetId: string) => {
    const keys = { owner: `${kind} ${personId}`, target: `${kind} ${targetId}` }
    tables.get('marks')!.add({ id: `${kind} ${personId} ${targetId}`, personId, targetId, ...keys } as never)
  }
  mark('blocked company', seeker.id, id)
  // The brackets are full-width here but half-width in the company's former name. Both become the
  // same after NFKC normalisation, so the block also applies to the renamed company.
  tables.get('blocked_company_names')!.add({ personId: seeker.id, names: { [id]: '旧名（苏州）有限公司' } } as never)
  for (const { id: viewerId } of [mover, other]) mark('phone number', viewerId, seeker.id)
  people.change(seeker.id, { nickname: '用户001' })
  closeStore()

  // The second round checks that opening converted records again changes nothing.
  for (const version of [2, 3]) {
    openStore(file, version)
    // The third company isn't blocked, although it has the same current name as the first.
    expect(blockedRecruiters(seeker.id)).toEqual([mover.id, renamed.id])
    expect([visiblePhone(mover.id, seeker.id), visiblePhone(other.id, seeker.id)]).toEqual(['', seeker.phone])
    expect(people.get(seeker.id)!.nickname).toBe('用户01')
    closeStore()
  }
})
