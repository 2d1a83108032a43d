/*
 * Follows users from a search by phone number to an accepted invitation, a shared group and a
 * hall. Several tests change the user halfway, so the second person acts on what the first has
 * sent, and the result is often read from the backend as well. The tests on saving and on lost
 * connections replace the global fetch for a short time and must put it back before they go on.
 */
import { expect, test, vi } from 'vitest'
import { back, flush, openApp, otherUsers, screenText, tap, type, valueOf } from '../../../test/app'

test('a user is found by number, becomes a relative, and joins a group', async () => {
  await openApp('/pages-kvr/qin/qinyoutuan', { as: 2 })
  // No other capital letter may stand between L and the name, so 林知远 has to be listed under L and
  // not under a later initial.
  expect(screenText()).toMatch(/L[^A-Z]*林知远/)
  expect(screenText()).not.toContain('宋子墨')
  await tap('添加亲友')
  await flush(500)
  await tap('添加亲友')
  await type('请输入手机号', '13800000017')
  await tap('查询')
  expect(screenText()).toContain('对方不可添加')
  await type('请输入手机号', '13800000013')
  await tap('查询')
  expect(screenText()).toMatch(/宋子墨[^]*13800000013/)
  await tap('添加亲友')
  expect(screenText()).toContain('邀请已发送')
  await flush(1500)
  expect(screenText()).not.toContain('宋子墨')

  await openApp('/pages-kvr/message/messageAdd', { as: 13 })
  expect(screenText()).toMatch(/苏婉清[^]*1分钟前/)
  await tap('同意')
  expect(screenText()).toContain('已同意')

  await openApp('/pages-kvr/myqun/qunlist', { as: 2 })
  await tap('创建群聊')
  await tap('宋子墨')
  await tap('林知远')
  await tap('完成(2)')
  await flush(1500)
  // A group without a name is shown by its members: the creator first, then the others in the
  // order in which they were picked.
  await tap('苏婉清、宋子墨、林知远')
  await tap('. . .')
  await type('群聊名称', '老同学')
  // The name is saved when the field loses focus, so the test has to dispatch blur itself.
  document.querySelector<HTMLInputElement>('.van-field input')!.dispatchEvent(new Event('blur'))
  await flush(500)
  await tap('移除林知远')
  await tap('确认')
  expect(screenText()).not.toContain('林知远')
  await back()
  expect(screenText()).toContain('老同学')
  const song = await otherUsers().logIn(13)
  expect((await song.request('qpapi/qinyouqun/searchByUserId')).data[0].qunName).toBe('老同学')
})

test("a group's name and the user's nickname in it can be typed while the other one is being saved", async () => {
  await openApp('/pages/login/login', { as: 2 })
  const su = await otherUsers().logIn(2)
  const [{ id: qunId }] = (await su.request('qpapi/qinyouqun/searchByUserId')).data
  await openApp('/pages-kvr/qin/qinyouqunset', { query: { qunId } })
  const fields = ['群聊名称', '我在本群的昵称']
  // Both directions are tried: at index 0 the other field is fields[1], at index 1 it is
  // fields[0].
  for (const [index, field] of fields.entries()) {
    const other = fields[1 - index]
    const { fetch } = globalThis
    let respond = () => {}
    // The request waits until `respond` is called, so the typing in the other field is sure to
    // happen during the save.
    const delay = new Promise<void>((resolve) => (respond = resolve))
    globalThis.fetch = (...call) => delay.then(() => fetch(...call))
    await type(field, '同学')
    document.querySelectorAll('.van-field input')[index].dispatchEvent(new Event('blur'))
    await type(other, '阿婉')
    // Later requests go out directly again. The one held back isn't affected, since it calls the
    // local `fetch` after the release.
    globalThis.fetch = fetch
    respond()
    await flush(500)
    // Refilling both fields from the answer to the save would overwrite the newer text here.
    expect(valueOf(other)).toBe('阿婉')
  }
})

test('a relative is invited to a hall from their profile, and can open it after accepting', async () => {
  await openApp('/pages-kvr/qin/qinyoutuan', { as: 1 })
  await tap('苏婉清')
  await tap('邀请进入祠堂')
  await tap('确定')
  expect(screenText()).toContain('邀请已发送')

  await openApp('/pages-kvr/message/message', { as: 2 })
  await tap('消息通知')
  expect(screenText()).toMatch(/林知远[^]*邀请你加入TA的祠堂/)
  await tap('同意')
  expect(screenText()).toContain('已同意')
  const su = await otherUsers().logIn(2)
  // Asked as the invited user, so this proves the membership itself and not only the label on the
  // page.
  const { data } = await su.request('qpapi/ct/queryCondition', { condition: '', type: 1 })
  expect(data).toContainEqual(expect.objectContaining({ name: '林' }))
})

test('a found user can be added after the connection was lost', async () => {
  await openApp('/pages-kvr/qin/qinsearch', { as: 1 })
  await type('请输入手机号', '13800000013')
  const { fetch } = globalThis
  // Only this one request fails, and with a TypeError, as fetch does without a connection. The
  // search by number still works, so the page shows the person together with an error and has to
  // offer another attempt.
  const fetchSpy = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, options) =>
      /searchByUserId1OrUserId2/.test(String(url)) ? Promise.reject(new TypeError('offline')) : fetch(url, options),
    )
  await tap('查询')
  expect(screenText()).toMatch(/宋子墨[^]*加载失败/)
  fetchSpy.mockRestore()
  await tap('重新加载')
  await tap('添加亲友')
  expect(screenText()).toContain('邀请已发送')
})
