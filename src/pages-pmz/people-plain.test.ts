/*
 * Checks two answers of a stubbed backend: whom the viewer follows within somebody else's list,
 * and an account that turns out to be frozen. The stub for `getUser` reads the shared `state` on
 * each request, so a test can freeze the account while the app is running. The second test leaves
 * `state` at 0, so a test added below it has to set it back to 1.
 */
import { expect, test } from 'vitest'
import { drafts } from '@/common/user-storage'
import { isGuest } from '@/common/session'
import { navigateTo } from '@/platform/navigation'
import { flush, openApp, screenText } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'

let state = 1
const at = stubBackend({
  paths: {
    'GET pmz/user/getUser': () => ({ buyerUserId: 14, name: '小雨', state }),
    // `ifAttention` is the relation between these two users, not the viewer's.
    'POST pmz/pmzAttention/selectPage': ({ createId }) => {
      const list = [
        { userId: 21, userName: '大树', createId, ifAttention: 1 },
        { userId: 22, userName: '小溪', createId, ifAttention: 1 },
      ]
      return createId ? { list, total: 2 } : null
    },
    'POST pmz/pmzAttention/selectCount': ({ userId }) =>
      userId === '22' ? Response.json({}, { status: 502 }) : Number(userId !== '21'),
  },
})

test('the lists of others show whom the viewer follows, if that can be loaded', async () => {
  const query = { status: 2, videouserId: 20, name: '小河' }
  await openApp('/pages-pmz/index/videoHomepageDetails/wenzhangList', { as: 1, at, query })
  // `selectCount` answers 0 for user 21, who therefore gets a follow button, and fails with 502
  // for user 22. An unknown relation must not be shown as "not followed", so 小溪 stays without a
  // label.
  expect(screenText()).toMatch(/大树关注.*小溪/)
  expect(screenText()).not.toMatch(/小溪.*关注/)
})

test('a frozen account ends the session, and drafts are kept', async () => {
  await openApp('/pages-pmz/user/thecharts', { as: 1 })
  drafts.set('phrase', '您好')
  state = 0
  await navigateTo('/pages-pmz/tabbar/user/index')
  await flush()
  expect(screenText()).toContain('账户已冻结')
  await flush(1000)
  expect([isGuest(), drafts.get('phrase')]).toEqual([true, '您好'])
})
