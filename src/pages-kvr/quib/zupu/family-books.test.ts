/*
 * Builds and changes family trees through the pages and compares them with the tree that the
 * backend stores. All spouses of a member share one text, separated by commas, so most tests are
 * about changing one name in it without losing another. They do this by writing to the record
 * behind the page's back, by losing a response, or by changing a request on its way. The remaining
 * tests cover ownership and a tree that fails to load.
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../../../test/app'
import { withLostChange } from '../../../../test/records'

test('a family tree is entered person by person and stored', async () => {
  await openApp('/pages-kvr/quib/zupu/zupuList', { as: 2 })
  await tap('添加家谱')
  // The fixed word behind the field shows that only the surname is needed.
  expect(screenText()).toContain('家谱名称家谱家谱简介')
  // Two spaces count as no name, so the form must stay open.
  await type('姓氏', '  ')
  await type('请输入家谱简介', '姑苏 & 平江\n一家')
  await tap('下一步')
  expect(screenText()).toContain('创建家谱')
  // The spaces around the surname are dropped; the stored name below is 苏.
  await type('姓氏', ' 苏 ')
  await tap('下一步')
  await flush(500)
  await tap('写下始祖')
  await tap('男')
  await type('请输入姓名', '苏文礼')
  await tap('确认')
  await flush(500)
  await tap('苏文礼')
  await tap('添加配偶')
  // A comma separates spouses in the stored text. The typed one therefore becomes the full-width
  // ，, or 顾 and 兰 would count as two people.
  await type('请输入姓名', '顾,兰')
  // The input stays until the connection is back.
  await withoutNetwork(() => tap('确认'))
  await tap('确认')
  await flush(500)
  expect(screenText()).toContain('顾，兰')
  await tap('苏文礼')
  await tap('添加女儿')
  await type('请输入姓名', '苏婉清')
  await tap('确认')
  await flush(500)
  expect(screenText()).toContain('苏婉清')

  const su = await otherUsers().logIn(2)
  const [book] = (await su.request('qpapi/userFamily/listPage', { page: 1, limit: 10 })).data.records
  expect(book.name).toBe('苏')
  const tree = () => su.request('qpapi/userFamilyMember/queryFamilyMemberTree', { familyId: book.id })
  const [first] = (await tree()).data
  // Generations count from 0 at the founder, so the daughter has 1.
  expect(first).toMatchObject({ spouseName: '顾，兰', children: [{ name: '苏婉清', generation: 1 }] })

  await tap('苏文礼')
  await tap('清空家谱')
  await tap('确认')
  await flush(500)
  // Clearing removes the founder together with the spouse and the daughter, and the query then
  // gives an empty list, not an error.
  expect((await tree()).data).toEqual([])
})

test('adding a spouse keeps the one that another phone has added', async () => {
  await openApp('/pages/login/login', { as: 3 })
  const { request } = await otherUsers().logIn(3)
  const { id: familyId } = (await request('qpapi/userFamily/save', { name: '陈', description: '颍川' })).data
  const first = { familyId, name: '陈文', sex: '男', generation: 0, parentId: 0 }
  const { id } = (await request('qpapi/userFamilyMember/save', first)).data
  await openApp('/pages-kvr/quib/zupu/card', { query: { zupuId: familyId } })
  await flush(500)
  // Written after the page has loaded the tree, so the page still takes 陈文 for unmarried.
  await request('qpapi/userFamilyMember/update', { id, spouseName: '顾兰' })
  await tap('陈文')
  await tap('添加配偶')
  await type('请输入姓名', '沈梅')
  // After a lost response, sending the spouse again adds her only once.
  await withLostChange(() => tap('确认'))
  await tap('确认')
  await flush(500)
  // The new name goes before the stored one. Working from the outdated tree would leave only 沈梅,
  // and blindly repeating the addition would give 沈梅,沈梅,顾兰.
  expect((await request('qpapi/userFamilyMember/queryFamilyMemberTree', { familyId })).data).toMatchObject([
    { spouseName: '沈梅,顾兰' },
  ])
})

test('two spouses who are added at the same moment both stay', async () => {
  await openApp('/pages/login/login', { as: 3 })
  const { request } = await otherUsers().logIn(3)
  const { id: familyId } = (await request('qpapi/userFamily/save', { name: '陈', description: '颍川' })).data
  const first = { familyId, name: '陈武', sex: '男', generation: 0, parentId: 0 }
  const { id } = (await request('qpapi/userFamilyMember/save', first)).data
  await openApp('/pages-kvr/quib/zupu/card', { query: { zupuId: familyId } })
  await flush(500)
  const { fetch } = globalThis
  // Lets the page's update through and then overwrites it with 顾兰 before the page gets its answer.
  // To the page this looks like a success, although 沈梅 is already gone.
  globalThis.fetch = async (...call) => {
    const response = await fetch(...call)
    if (!String(call[0]).includes('userFamilyMember/update')) return response
    // Only the first update is followed by a conflicting one. Putting fetch back before the nested
    // request keeps the page's next update free of interference.
    globalThis.fetch = fetch
    await request('qpapi/userFamilyMember/update', { id, spouseName: '顾兰' })
    return response
  }
  await tap('陈武')
  await tap('添加配偶')
  await type('请输入姓名', '沈梅')
  await tap('确认')
  await flush(500)
  // 沈梅 can only be here if the page has checked the record after its successful update and added
  // her again.
  expect((await request('qpapi/userFamilyMember/queryFamilyMemberTree', { familyId })).data).toMatchObject([
    { spouseName: '沈梅,顾兰' },
  ])
})

test('renaming one of two spouses with the same name keeps the other, also if the backend removes spaces', async () => {
  await openApp('/pages/login/login', { as: 3 })
  const { request } = await otherUsers().logIn(3)
  const { id: familyId } = (await request('qpapi/userFamily/save', { name: '陈', description: '颍川' })).data
  const first = { familyId, name: '陈文', sex: '男', generation: 0, parentId: 0 }
  const { id } = (await request('qpapi/userFamilyMember/save', first)).data
  await request('qpapi/userFamilyMember/update', { id, spouseName: '王氏,王氏' })
  await openApp('/pages-kvr/quib/zupu/card', { query: { zupuId: familyId } })
  await flush(500)
  const { fetch } = globalThis
  // Acts like a backend that removes spaces: 王 秀英 arrives as 王秀英. The page can't recognise its own
  // change by comparing the stored name with exactly what it sent.
  globalThis.fetch = (url, options) =>
    String(url).includes('userFamilyMember/update')
      ? fetch(url, { ...options, body: String(options!.body).replaceAll(' ', '') })
      : fetch(url, options)
  await tap('王氏')
  await tap('修改姓名')
  await type('请输入姓名', '王 秀英')
  // After a lost response, the new name is sent again.
  await withLostChange(() => tap('确认'))
  await tap('确认')
  await flush(500)
  globalThis.fetch = fetch
  // The lost attempt has already turned 王氏,王氏 into 王氏,王秀英. Sending the change again must see that
  // it is done, or the remaining 王氏 would be renamed too.
  expect((await request('qpapi/userFamilyMember/queryFamilyMemberTree', { familyId })).data).toMatchObject([
    { spouseName: '王氏,王秀英' },
  ])
})

test('a relative whom another phone has removed disappears after the refusal', async () => {
  await openApp('/pages/login/login', { as: 3 })
  const { request } = await otherUsers().logIn(3)
  const { id: familyId } = (await request('qpapi/userFamily/save', { name: '陈', description: '颍川' })).data
  const first = { familyId, name: '陈文', sex: '男', generation: 0, parentId: 0 }
  const { id: parentId } = (await request('qpapi/userFamilyMember/save', first)).data
  const { id } = (await request('qpapi/userFamilyMember/save', { ...first, name: '陈武', parentId, generation: 1 }))
    .data
  await openApp('/pages-kvr/quib/zupu/card', { query: { zupuId: familyId } })
  await flush(500)
  // The page isn't told, so it still shows 陈武 and offers to delete him.
  await request('qpapi/userFamilyMember/delete', { id })
  await tap('陈武')
  await tap('删除')
  await tap('确认')
  await flush(500)
  // Anchored at both ends, so no other name may be left in the tree.
  expect(document.querySelector('.family-tree')?.textContent).toMatch(/^陈文$/)
})

test('only its owner can read and change a book, and removing a branch needs a confirmation', async () => {
  const [lin, su] = [await otherUsers().logIn(1), await otherUsers().logIn(3)]
  const [{ id }] = (await lin.request('qpapi/userFamily/listPage', { page: 1, limit: 10 })).data.records
  const [first] = (await lin.request('qpapi/userFamilyMember/queryFamilyMemberTree', { familyId: id })).data
  const [heir] = first.children
  // Even the owner can't delete a member who still has children; the branch has to be removed from
  // below.
  expect(await lin.request('qpapi/userFamilyMember/delete', { id: heir.id })).toMatchObject({
    msg: '请先删除该成员的子女',
  })
  // A parentId of 0 makes this a founder, and a book accepts only one.
  const member = { familyId: id, name: '林一', sex: '男', generation: 0, parentId: 0 }
  expect(await lin.request('qpapi/userFamilyMember/save', member)).toMatchObject({ msg: '该家谱已有始祖' })
  for (const [path, data] of Object.entries({
    'GET userFamily/queryById': { id },
    'userFamily/delete': { id },
    'userFamilyMember/queryFamilyMemberTree': { familyId: id },
    'userFamilyMember/save': { ...member, parentId: first.id },
    'userFamilyMember/delete': { id: first.id },
  })) {
    // Paths without a method are sent as POST. 'GET userFamily/queryById' splits into GET and
    // userFamily/queryById, while 'userFamily/delete' is used as it stands.
    const [method, address] = path.includes(' ') ? path.split(' ') : ['POST', path]
    // Any code but 200 counts as a refusal, as the wording isn't important here.
    expect((await su.request(`${method} qpapi/${address}`, data)).code).not.toBe(200)
  }
})

test('a book can be read without its tree, which can be loaded again', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const lin = await otherUsers().logIn(1)
  const [{ id, description }] = (await lin.request('qpapi/userFamily/listPage', { page: 1, limit: 10 })).data.records
  const { fetch } = globalThis
  // Only addresses with MemberTree fail, so the book's own data still arrives and its description
  // can be read.
  const fetchSpy = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, options) =>
      /MemberTree/.test(String(url)) ? Promise.reject(new TypeError('offline')) : fetch(url, options),
    )
  await openApp('/pages-kvr/quib/zupu/zupuDetail', { query: { id } })
  expect(screenText()).toContain(description.slice(0, 10))
  expect(screenText()).toContain('加载失败')
  fetchSpy.mockRestore()
  await tap('重新加载')
  await flush(500)
  expect(screenText()).not.toContain('加载失败')
  expect(document.querySelectorAll('.family-tree').length).toBeGreaterThan(0)
})
