/*
 * Chooses services from two groups up to the limit, and checks the list that the page hands over.
 */
import { expect, test } from 'vitest'
import { takeHandover } from '@/common/handover'
import { openApp, screenText, tap } from '../../../test/app'

test('up to five services are chosen from all groups and returned', async () => {
  await openApp('/pages-vq/master/type', { as: 3, query: { fenlei: [{ id: '502', nickname: '马桶维修' }] } })
  const leaves = () => [...document.querySelectorAll('.page:last-of-type [role=checkbox]')]
  const names = leaves().map((leaf) => leaf.textContent!.trim())
  for (const name of names.slice(0, 2)) await tap(name)
  const group = document.querySelectorAll('.tree-chooser ul:first-child button')[1]
  await tap(group.textContent!.trim())
  const others = leaves().map((leaf) => leaf.textContent!.trim())
  // One given service and two chosen ones make three, so two of these fit and the third is
  // refused. Removing `names[0]` makes room for `others[2]`.
  for (const name of others.slice(0, 3)) await tap(name)
  expect(screenText()).toContain('只能选五个！')
  await tap('移除' + names[0])
  await tap(others[2])
  await tap('确定')
  expect(takeHandover('jinengfenlei')?.map(({ nickname }) => nickname)).toEqual([
    '马桶维修',
    names[1],
    ...others.slice(0, 3),
  ])
})
