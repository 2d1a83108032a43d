/*
 * Checks pages about other people and the account against a stubbed backend. The handlers decide
 * what each test meets: one request fails for a single user, another leaves the page while it is
 * being answered, and `state` turns the account from active to frozen. The last test changes
 * `state` for the rest of the module.
 */
import { expect, test } from 'vitest'
import { drafts } from '@/common/user-storage'
import { isGuest } from '@/common/session'
import { navigateTo, systemBack } from '@/platform/navigation'
import { flush, openApp, screenText, tap } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'

let state = 1
const at = stubBackend({
  paths: {
    'GET pmz/user/getUser': () => ({ buyerUserId: 14, name: '小雨', state }),
    // `ifAttention` describes the relation to the owner of the list, not to the viewer.
    'POST pmz/pmzAttention/selectPage': ({ createId }) => {
      const list = [
        { userId: 21, userName: '大树', createId, ifAttention: 1 },
        { userId: 22, userName: '小溪', createId, ifAttention: 1 },
      ]
      return createId ? { list, total: 2 } : null
    },
    'POST pmz/pmzAttention/selectCount': ({ userId }) =>
      userId === '22' ? Response.json({}, { status: 502 }) : Number(userId !== '21'),
    'POST pmz/pmzBabyRelatives/selectList': () => [{ id: 31, userId: 14, createId: 21, nickName: '大树' }],
    'POST pmz/pmzBabyRelatives/delete': () => {
      // Goes back before the deletion is answered, so its success reaches a page that is already
      // closed.
      systemBack()
      return true
    },
  },
})

test('the lists of others show whom the viewer follows, if that can be loaded', async () => {
  const query = { status: 2, videouserId: 20, name: '小河' }
  await openApp('/pages-pmz/index/videoHomepageDetails/wenzhangList', { as: 1, at, query })
  // The count for user 21 is 0, so the button to follow is offered, although the list says
  // `ifAttention: 1`. The count for user 22 fails with status 502, and then no button is shown
  // rather than a wrong one.
  expect(screenText()).toMatch(/大树关注.*小溪/)
  expect(screenText()).not.toMatch(/小溪.*关注/)
})

test('no error is shown if the user leaves the page before a request has succeeded', async () => {
  await openApp('/pages-pmz/friends/friends', { as: 1, at })
  await tap('移除')
  await tap('确定')
  // The name must be gone, and leaving early must not be treated as a failed request.
  expect(screenText()).not.toMatch(/大树|请重试/)
})

test('a frozen account ends the session, and drafts are kept', async () => {
  await openApp('/pages-pmz/user/thecharts', { as: 1 })
  drafts.set('phrase', '您好')
  // The session started with state 1, so the app has to notice the change when it loads the user
  // again.
  state = 0
  await navigateTo('/pages-pmz/tabbar/user/index')
  await flush()
  expect(screenText()).toContain('账户已冻结')
  // The message appears first, and the session ends a little later.
  await flush(1000)
  expect([isGuest(), drafts.get('phrase')]).toEqual([true, '您好'])
})
