/*
 * Drives the memorial hall pages in the running app: taps and typed text go in, and the screen
 * text, the route and the stored rows show the result. Another user's part in a conflict is played
 * by `otherUsers`, which sends requests as a separate caller, or by `table`, which changes rows
 * directly. Trouble is staged around single actions, by wrappers such as `withServerErrors` or by
 * replacing `globalThis.fetch`, which a test then has to put back itself. The waits in `flush`
 * give a page time to load before the next tap.
 */
import { expect, test } from 'vitest'
import { currentPage, hideTopPage, navigateTo, showTopPage } from '@/platform/navigation'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  valueOf,
  withoutNetwork,
  withServerErrors,
} from '../../../../test/app'
import { recordOf, rows, table, withLostChange } from '../../../../test/records'

/**
 * Asks the server through a caller of its own, so the result shows what is stored for this person
 * and not what the open page displays.
 */
const hallsOf = async (person: number) => {
  const caller = await otherUsers().logIn(person)
  const { data } = await caller.request('qpapi/JST/queryJiSiTangRecord', { userid: '', name: '', type: 0 })
  return data as { ji_si_tang_id: string; name: string }[]
}

/**
 * Takes the last field with this label, so that earlier ones in the document stay untouched. A
 * value set by a script fires no event, which is why `input` is dispatched by hand; without it,
 * the form wouldn't notice the digits.
 */
async function writeDate(part: string, digits: string) {
  const field = [...document.querySelectorAll<HTMLInputElement>(`[aria-label="${part}"]`)].at(-1)!
  field.value = digits
  field.dispatchEvent(new Event('input'))
  await flush()
}

test('a user without a hall creates one, corrects errors, and finds it in the tab', async () => {
  await openApp('/pages-kvr/tabbar/index?tab=memorial', { as: 16 })
  await flush(500)
  await tap('创建怀恩堂')
  await flush(500)
  expect(screenText()).toContain('慎终追远')
  await type('姓名', '许曼云')
  await writeDate('年', '2021')
  await writeDate('月', '2')
  // 2021 is no leap year, so 29 February must be refused, while the 28th is accepted below.
  await writeDate('日', '29')
  await tap('完成')
  expect(screenText()).toContain('请填写正确的逝者日期')
  await writeDate('日', '28')
  // Nothing is chosen in either picker. 确定 accepts whatever region it offers at first.
  for (const region of ['籍贯', '地址']) {
    await tap(region)
    await flush(500)
    await tap('确定')
    await flush(500)
  }
  await type('关系', '女儿')
  await type('逝者简介', '她爱笑。')
  // A spouse without a name blocks the form. The blank one is removed again, so that the next 完成
  // gets as far as the server.
  await tap('添加配偶')
  await tap('完成')
  expect(screenText()).toContain('请填写所有配偶的姓名')
  await tap('删除')
  await tap('确认')
  // A refused save must leave the user on the form with the entries intact, as the next tap on 完成
  // sends them again without any retyping.
  await withServerErrors(() => tap('完成'))
  expect(currentPage().route).toContain('clearhuaientang')
  await tap('完成')
  await flush(1500)
  // `toMatchObject` also compares the length of arrays, so a second hall left behind by the
  // refused attempt would fail here.
  expect(await hallsOf(16)).toMatchObject([{ name: '许曼云' }])
  expect(screenText()).not.toContain('创建怀恩堂')
  await tap('许曼云')
  await flush(500)
  expect(currentPage()).toMatchObject({ route: '/pages-kvr/jisi/jisi1', query: { isXiugai: '1', types: '9' } })
})

test("spouses can't be added or removed while the hall is being saved, as the change would be lost", async () => {
  await openApp('/pages-kvr/tabbar/index?tab=memorial', { as: 1 })
  const [{ ji_si_tang_id: citangId }] = await hallsOf(1)
  await navigateTo('/pages-kvr/zor/huaientang/xiugaihuaientang', { citangId })
  await flush(500)
  // Makes sure that the page has a spouse, and with it a 删除 button for `isLocked` to find.
  await tap('添加配偶')
  // Finds a button by its visible text or its `aria-label`, and takes the last match on the top
  // page. A missing button throws an error instead of passing as unlocked.
  const isLocked = () =>
    ['添加配偶', '删除'].map((name) =>
      [...document.querySelectorAll('.page:last-of-type :is(.van-button, h2 button)')]
        .findLast((button) => [button.textContent!.trim(), button.getAttribute('aria-label')].includes(name))!
        .matches('[inert]'),
    )
  const { fetch } = globalThis
  let fail = () => {}
  // This response stays pending until `fail` is called, which holds the save in mid-request while
  // the buttons are checked. The executor of a promise runs at once, so `fail` already has its
  // real body when it is needed.
  const response = new Promise<Response>((_, reject) => (fail = () => reject(new TypeError('offline'))))
  globalThis.fetch = () => response
  await tap('完成')
  expect(isLocked()).toEqual([true, true])
  // The real `fetch` comes back before the pending request fails, so that later requests of the
  // page aren't caught by the stub.
  globalThis.fetch = fetch
  fail()
  await flush(600)
  expect(isLocked()).toEqual([false, false])
})

test('managers invite relatives to a hall by phone number', async () => {
  await openApp('/pages-kvr/tabbar/index?tab=memorial', { as: 1 })
  await flush(500)
  await tap('更多')
  await tap('查看亲友')
  await tap('邀请好友')
  await type('请输入手机号', '13800000004')
  await tap('邀请')
  expect(screenText()).toContain('邀请已发送')
})

test('a member can read and leave a hall, and the role in the URL is ignored', async () => {
  const { ji_si_tang_id: id } = (await hallsOf(1)).find(({ name }) => name === '许德昌')!
  await openApp('/pages-kvr/tabbar/index?tab=memorial', { as: 1 })
  // Role 9 is what other tests here look for when they need a hall to edit. In the URL it must
  // have no effect: the page still offers 退出 and no 完成.
  await navigateTo('/pages-kvr/zor/huaientang/xiugaihuaientang', { citangId: id, type: 9 })
  await flush(500)
  expect(screenText()).toContain('太湖风浪知勤苦')
  expect(screenText()).not.toContain('完成')
  await tap('退出')
  // Leaving takes two confirmations in a row.
  await tap('确认')
  await tap('确认')
  await flush(1500)
  expect(currentPage().route).toBe('/pages-kvr/tabbar/index')
  expect((await hallsOf(1)).map(({ name }) => name)).not.toContain('许德昌')
})

test('a refused reminder goes back to its old state', async () => {
  const [{ ji_si_tang_id: id }] = await hallsOf(1)
  await openApp(`/pages-kvr/zor/huaientang/jishitixing?citangId=${id}`, { as: 1 })
  await flush(500)
  const isOn = () => document.querySelector('[aria-label="清明节"]')!.getAttribute('aria-checked')
  expect(isOn()).toBe('true')
  // The refused tap has to end in the old state. The tap after it succeeds, which shows that the
  // switch still works and wasn't merely stuck.
  await withServerErrors(() => tap('清明节'))
  expect(isOn()).toBe('true')
  await tap('清明节')
  expect(isOn()).toBe('false')
  await back()
})

test('a spouse whom another manager has removed disappears, and a repeated removal after a lost response is no conflict', async () => {
  // Picks a memorial hall in which user 1 has role 9. The id is made a string because it is
  // compared with `deadId` by `===` below.
  const hallId = String(recordOf(1, 'hall_members', ({ kind, role }) => kind === 'memorial' && role === 9).hallId)
  // Writes a spouse straight into the table. This has to happen before the page is opened, as the
  // page must show the spouse in order to remove it.
  const add = (name: string) =>
    table('spouses').add({
      deadId: hallId,
      name,
      death: '--',
      birthplace: '江苏省',
      introduction: '贤良',
      portrait: '',
    } as object as never)
  const spouses = () => rows('spouses').filter(({ deadId }) => deadId === hallId)
  const remove = async () => {
    await tap('删除')
    await tap('确认')
  }
  add('孙兰')
  await openApp('/pages-kvr/zor/huaientang/xiugaihuaientang', { as: 1, query: { citangId: hallId } })
  await flush(500)
  // The unsaved text matters: once the spouse is gone, it must not turn up as a conflict when the
  // hall is saved.
  await type('逝者简介', '一生勤俭')
  const { id } = spouses().at(-1)!
  // The same user removes the spouse through another caller while the page still shows it, so the
  // page's own removal meets a row that no longer exists.
  await (await otherUsers().logIn(1)).request('qpapi/JST/deleteJSTSpouseById', { id })
  await remove()
  expect(screenText()).not.toContain('孙兰')
  await tap('完成')
  expect(screenText()).not.toContain('刚才已有修改')
  expect(screenText()).toContain('修改成功')

  add('孙梅')
  await openApp('/pages-kvr/zor/huaientang/xiugaihuaientang', { query: { citangId: hallId } })
  await flush(500)
  await type('逝者简介', '一生勤俭')
  // The second case: the spouse is still there, but the response to the removal gets lost. Saving
  // must again succeed without a warning about other changes.
  await withLostChange(remove)
  await tap('完成')
  expect(screenText()).not.toContain('刚才已有修改')
  expect(screenText()).toContain('修改成功')
})

test('a hall can still be saved after returning to the app without a connection', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const citangId = String(recordOf(1, 'hall_members', ({ kind, role }) => kind === 'memorial' && role === 9).hallId)
  await openApp('/pages-kvr/zor/huaientang/xiugaihuaientang', { query: { citangId } })
  await flush(500)
  // Hiding and showing the page imitates a switch to another app. Only the return happens offline,
  // so whatever the page requests then fails, and 完成 must survive that.
  hideTopPage()
  await withoutNetwork(async () => {
    showTopPage()
    await flush()
  })
  expect(screenText()).toContain('完成')
})

test('after a failed removal, changes to the spouse are saved, and a removal leaves no unsaved change', async () => {
  const hallId = String(recordOf(1, 'hall_members', ({ kind, role }) => kind === 'memorial' && role === 9).hallId)
  const spouse = { deadId: hallId, name: '周菊', death: '--', birthplace: '江苏省', introduction: '贤良', portrait: '' }
  table('spouses').add(spouse as never)
  const stored = () => rows('spouses').find(({ name, deadId }) => name === '周菊' && deadId === hallId)
  const page = '/pages-kvr/zor/huaientang/xiugaihuaientang'
  await openApp(page, { as: 1, query: { citangId: hallId } })
  await flush(500)
  await type('逝者简介', '擅长刺绣')
  const { fetch } = globalThis
  // Only the removal fails. Other requests still reach the server, so the page itself keeps
  // working.
  globalThis.fetch = (url, options) =>
    String(url).includes('deleteJSTSpouseById') ? Promise.reject(new TypeError('offline')) : fetch(url, options)
  await tap('删除')
  await tap('确认')
  globalThis.fetch = fetch
  await tap('完成')
  await flush(1500)
  // The spouse is still stored after the failed removal, so the text typed before it must be saved
  // too.
  expect(stored()).toMatchObject({ introduction: '擅长刺绣' })

  await openApp(page, { query: { citangId: hallId } })
  await flush(500)
  await type('逝者简介', '擅长书法')
  await tap('删除')
  await tap('确认')
  // This time the removal succeeds, although the same kind of edit was made just before it.
  expect(stored()).toBeUndefined()
  // A single step back must reach the home tab. Text typed for the removed spouse no longer counts
  // as unsaved.
  await back()
  expect(currentPage().route).toBe('/pages/tabbar/home')
})

test('two managers who add a spouse at the same time create no duplicates', async () => {
  const hallId = String(recordOf(1, 'hall_members', ({ kind, role }) => kind === 'memorial' && role === 9).hallId)
  const names = () =>
    rows('spouses')
      .filter(({ deadId }) => deadId === hallId)
      .map(({ name }) => name)
  const before = names()
  await openApp('/pages-kvr/zor/huaientang/xiugaihuaientang', { as: 1, query: { citangId: hallId } })
  await flush(500)
  await tap('添加配偶')
  await type('姓名', '赵竹')
  await type('籍贯', '浙江省')
  await type('逝者简介', '勤俭')
  const theirs = { deadId: hallId, name: '钱菊', death: '--', birthplace: '江苏省', introduction: '贤良', portrait: '' }
  // Added after the page has loaded, so the page doesn't know of this spouse when it saves its
  // own.
  table('spouses').add(theirs as object as never)
  // The first save loses its response, and the second tap repeats it. Neither may store 赵竹 twice
  // or drop 钱菊.
  await withLostChange(() => tap('完成'))
  await tap('完成')
  expect(screenText()).toContain('修改成功')
  // Sorted, as the order of the rows doesn't matter. A duplicate would make the list longer and
  // fail.
  expect(names().sort()).toEqual([...before, '赵竹', '钱菊'].sort())
})

test('text about a spouse is kept if another manager has changed or removed them', async () => {
  const hallId = String(recordOf(1, 'hall_members', ({ kind, role }) => kind === 'memorial' && role === 9).hallId)
  const spouse = { deadId: hallId, name: '钱兰', death: '--', birthplace: '江苏省', introduction: '贤良', portrait: '' }
  table('spouses').add(spouse as never)
  const stored = () => rows('spouses').find(({ name, deadId }) => name === '钱兰' && deadId === hallId)
  await openApp('/pages-kvr/zor/huaientang/xiugaihuaientang', { as: 1, query: { citangId: hallId } })
  await flush(500)
  await type('逝者简介', '擅长刺绣')
  // Changes the same text that has just been typed on the page, so the two versions now conflict.
  table('spouses').change(String(stored()!.id), { introduction: '擅长书法' } as object)
  // Returning to the form must not settle the conflict, so a second save has to show the same
  // warning.
  for (const _ of [1, 2]) {
    await tap('完成')
    expect(screenText()).toMatch(/刚才已有修改.*钱兰.*擅长书法/s)
    await tap('返回修改')
  }
  // Now the spouse is gone altogether, and the warning has to say so instead of showing another
  // text.
  table('spouses').remove({ id: stored()!.id } as never)
  await tap('完成')
  expect(screenText()).toContain('钱兰 已删除')
  await tap('换成我的')
  expect(screenText()).toContain('修改成功')
  // `stored` searches by name and hall and not by id, so it also finds a spouse that was created
  // anew from the user's text.
  expect(stored()).toMatchObject({ introduction: '擅长刺绣' })
})

test('a search for a hall stays while another app is in front, and ends when the user has visited one', async () => {
  await openApp('/pages-kvr/quib/user/qiehuan', { as: 1 })
  const field = '查找怀恩堂'
  await type(field, '林启')
  // Another app in front hides the page without leaving it, so the search must stay. A visit to
  // another page, as below, clears it.
  hideTopPage()
  showTopPage()
  await flush()
  expect(valueOf(field)).toBe('林启')
  await navigateTo('/pages-kvr/zor/laohuangli/laohuangli')
  await flush(400)
  await back()
  expect(valueOf(field)).toBe('')
})
