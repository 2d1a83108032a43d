/*
 * Follows one hall invitation from the login page through a lost connection to joining, and again
 * after the member was removed. Only the first and the last call pass the link; the two between
 * rely on the invitation being remembered, so their order matters.
 */
import { expect, test } from 'vitest'
import { followInvitation } from '@/common/hall-invitation'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap, withoutNetwork } from '../../../test/app'

const [LIN, NEWCOMER] = [1, 16]

test('an invitation link asks the user to join the hall, also after a network error, and opens it', async () => {
  await openApp('/pages/login/login')
  const lin = await otherUsers().logIn(LIN)
  const [hall] = (await lin.request('GET qpapi/ct/queryCondition', { condition: '', type: 0 })).data
  const link = { id: hall.ciTangId, leixing: '2', inviteUser: lin.map.xwUserId } as const
  await followInvitation(link)
  expect(currentPage().route).toBe('/pages/login/login')

  await openApp('/pages/login/login', { as: NEWCOMER })
  // This attempt fails, but it must not use up the remembered invitation, or the next call would
  // have nothing to open.
  await withoutNetwork(() => followInvitation())
  await followInvitation()
  await flush(500)
  expect(screenText()).toContain('林知远')
  await tap('同意')
  await flush(500)
  expect(currentPage().route).toBe('/pages-kvr/zor/jisi/jishi')
  expect(screenText()).toContain(`${hall.name}氏祠堂`)

  // A removed member can't join again with the same invitation.
  const newcomer = await otherUsers().logIn(NEWCOMER)
  const members = (await lin.request('GET qpapi/ct/queryCTManage', { id: link.id })).data
  // A membership has its own id, and deleteCTManage takes that one, not the user's.
  const { id } = members.find(({ userId }: { userId: string }) => userId === newcomer.map.xwUserId)
  await lin.request('GET qpapi/ct/deleteCTManage', { id })
  await followInvitation(link)
  await flush(500)
  expect(screenText()).toContain('您已被移出该祠堂')
})
