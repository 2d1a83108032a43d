/*
 * Covers the records that parents keep about a child: the child's profile, diary entries and
 * heights. The pages act as one phone, while `otherUsers().logIn` opens a second session that
 * plays a relative or another phone of the same user. Between the two, requests are lost, delayed
 * or refused, and the tests check that nothing is duplicated, overwritten or left in the list
 * afterwards. `userStorage` holds the id of the current child under `badyId`, so removing it makes
 * the form start with a new child.
 */
import { expect, test } from 'vitest'
import { userId } from '@/common/session'
import { userStorage } from '@/common/user-storage'
import { reLaunch } from '@/platform/navigation'
import { overlays } from '@/platform/overlays'
import {
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  valueOf,
  withLostResponses,
  withOtherFormats,
  withoutNetwork,
} from '../../test/app'
import { addPictures } from '../../test/pictures'
import { recordOf } from '../../test/records'

test('a diary entry is kept during a network error, and the grandmother can read it', async () => {
  await openApp('/pages-pmz/babyInteraction/babyInteraction', { as: 12 })
  expect(screenText()).toContain('豆豆')
  await openApp('/pages-pmz/aboutPerson/babyDiary2', { as: 12, query: { babyId: userStorage.get('badyId') } })
  expect(screenText()).toContain('会自己穿鞋了')
  await tap('记录成长点滴')
  await tap('发布')
  expect(screenText()).toContain('请填写日期！')
  await tap('日期')
  await tap('确定')
  await type('标题', '第一次叫奶奶')
  // The first attempt fails as a whole. The next tap sends the same form again without retyping,
  // which shows that the entry was kept.
  await withoutNetwork(() => tap('发布'))
  expect(screenText()).toContain('网络异常')
  await tap('发布')

  const grandmother = await otherUsers().logIn(5)
  // The grandmother gets to the diary in three steps: her accepted family group gives the parent's
  // user id, that gives the child, and the child's id gives the entries.
  const [group] = (await grandmother.request('pmz/pmzBabyRelatives/selectList', { createId: 'me', status: 1 })).data
  const [baby] = (await grandmother.request('pmz/pmzBabyInormation/selectList', { userId: group.userId })).data
  // A date in the form YYYY-MM-DD splits into year, month and day, and the day is dropped. The
  // month keeps its leading zero, so March is queried as 03.
  const [year, standby02] = new Date().toISOString().split('-')
  const entries = await grandmother.request('pmz/pmzBabyDiary/selectList', { babyId: baby.id, year, standby02 })
  expect(JSON.stringify(entries)).toContain('第一次叫奶奶')
})

test("a child that can't be loaded doesn't count as missing", async () => {
  await openApp('/pages/login/login', { as: 12 })
  await withoutNetwork(async () => {
    await reLaunch('/pages-pmz/babyInteraction/babyInteraction')
    // The flush belongs inside the callback, because the page's requests have to fail before the
    // network returns.
    await flush(500)
  })
  expect(screenText()).not.toContain('Pimzel号')
  await tap('重新加载')
  expect(screenText()).toContain('豆豆')
  for (const name of ['我的宝宝', '添加我的宝宝', '返回']) await tap(name)
  // The page is returned to without a network, and the profile opened from it must still show the
  // child's name instead of an empty form.
  await withoutNetwork(() => tap('返回'))
  await tap('萌宝档案')
  expect(valueOf('请输入宝贝姓名')).toBe('豆豆')
})

test('a child that was added without a response is updated by the next attempt', async () => {
  await openApp('/pages/tabbar/my', { as: 16 })
  const { request } = await otherUsers().logIn(16)
  const children = async () => (await request('pmz/pmzBabyInormation/selectList')).data
  const openForm = () => openApp('/pages-pmz/aboutPerson/badyrialmaterial', { query: { userId: userId('pmz') } })
  const describeChild = async (name: string) => {
    await addPictures()
    await type('请输入宝贝姓名', name)
    await type('性别', '女')
    await tap('宝贝出生日期')
    await tap('确定')
  }
  await openForm()
  await describeChild('小米粒')
  // The backend stores the child, but the form never learns its id. The count of one below
  // confirms that the request itself arrived.
  await withLostResponses(() => tap('完成'))
  expect(await children()).toHaveLength(1)
  await type('请输入宝贝姓名', '小米')
  const { fetch } = globalThis
  // Rejects only the update and passes other requests on to the real `fetch`. A `TypeError` is
  // what `fetch` itself throws when the network fails.
  globalThis.fetch = (url, options) =>
    String(url).includes('pmzBabyInormation/update') ? Promise.reject(new TypeError('offline')) : fetch(url, options)
  await tap('完成')
  globalThis.fetch = fetch
  // The second attempt after the failed update must still change the stored child. An insert here
  // would leave two children, with the old and the new name.
  await tap('完成')
  expect(await children()).toMatchObject([{ babyName: '小米' }])

  // Without the remembered id the form is for another child, so the next save must not touch the
  // first one.
  userStorage.remove('badyId')
  await openForm()
  await describeChild('小麦')
  await withLostResponses(() => tap('完成'))
  await openForm()
  // The form is emptied after another lost response, and a child with a different name is entered.
  // It has to be added beside the one that was stored without an answer, which makes three in
  // total.
  await tap('重新填写')
  await describeChild('小豆')
  await tap('完成')
  // The question whether to submit one more is optional here, so it is confirmed only if it
  // appears.
  if (screenText().includes('再提交一份')) await tap('再提交一份')
  const names = (await children()).map(({ babyName }: { babyName: string }) => babyName)
  expect(names.sort()).toEqual(['小米', '小豆', '小麦'].sort())
})

test("a twin without a name of its own doesn't replace the other one after a lost request", async () => {
  await openApp('/pages/tabbar/my', { as: 15 })
  const { request } = await otherUsers().logIn(15)
  // Both rounds use the same name and differ only in sex. In each round the first tap fails
  // without a network and the second one saves, so a repetition must not be matched to the other
  // twin by name.
  for (const sex of ['女', '男']) {
    userStorage.remove('badyId')
    await openApp('/pages-pmz/aboutPerson/badyrialmaterial', { query: { userId: userId('pmz') } })
    await addPictures()
    await type('请输入宝贝姓名', '宝宝')
    await type('性别', sex)
    await tap('宝贝出生日期')
    await tap('确定')
    await withoutNetwork(() => tap('完成'))
    await tap('完成')
  }
  const twins = (await request('pmz/pmzBabyInormation/selectList')).data
  expect(twins.map(({ sex }: { sex: string }) => sex).sort()).toEqual(['女', '男'])
})

test('a diary entry and a height that another phone has deleted disappear after the refusal', async () => {
  await openApp('/pages/tabbar/my', { as: 12 })
  const { request } = await otherUsers().logIn(12)
  const [{ id: babyId }] = (await request('pmz/pmzBabyInormation/selectList')).data
  const recordDate = new Date().toISOString().slice(0, 10)
  const [year, standby02] = recordDate.split('-')
  const entry = { babyId, recordDate, title: '第一次骑车', type: 1, state: 0 }
  const height = { babyId, recordDate, dateOfBirth: recordDate, heigth: '123', weight: '21' }
  // Each row gives the page, the part of the backend path, the record to save and a text that
  // identifies it both in the response and in the list.
  for (const [page, path, record, text] of [
    ['babyDiary2', 'pmzBabyDiary', entry, '第一次骑车'],
    ['heightRecord', 'pmzBabyHtWtRecord', height, '123'],
  ] as const) {
    await request(`pmz/${path}/save`, record)
    await openApp(`/pages-pmz/aboutPerson/${page}`, { query: { babyId } })
    const { data } = await request(`pmz/${path}/selectList`, { babyId, year, standby02 })
    const { id } = data.find((one: object) => JSON.stringify(one).includes(text))
    // Queries the document on every call, because the row has to be looked up again after the list
    // has changed.
    const rowOf = () =>
      [...document.querySelectorAll('.page .row, .page .van-swipe-item')].find((row) => row.textContent!.includes(text))
    expect(rowOf()).toBeDefined()
    // The record disappears from the backend while the page still shows it, so the deletion below
    // is refused.
    await request(`pmz/${path}/delete`, { text: id })
    rowOf()!.querySelector<HTMLElement>('.actions .van-button')?.click()
    // Heights are deleted from their form, which a click on the row opens. Diary entries have
    // already been handled by the button above.
    if (page === 'heightRecord') {
      ;(rowOf() as HTMLElement).click()
      await flush(500)
      await tap('删除')
    }
    await flush(500)
    await tap('确定')
    expect(screenText()).toContain('记录不存在或已删除')
    expect(rowOf()).toBeUndefined()
  }
})

test('a height that another phone deletes or moves to another month while it is edited exists once', async () => {
  await openApp('/pages/tabbar/my', { as: 12 })
  const { request } = await otherUsers().logIn(12)
  const [{ id: babyId }] = (await request('pmz/pmzBabyInormation/selectList')).data
  const recordDate = new Date().toISOString().slice(0, 10)
  const height = { babyId, recordDate, dateOfBirth: '2023-01-01', heigth: '124', weight: '21' }
  // Going back 40 days always reaches an earlier month, since no month has more than 31 days.
  // Going back 800 days also leaves the past year.
  const dayBefore = (days: number) => new Date(Date.now() - days * 24 * 3600_000).toISOString().slice(0, 10)
  // Every round edits a height of 124 and saves a different value, so the result of one round
  // can't be mistaken for that of another.
  for (const [path, newDate, newHeight] of [
    ['delete', recordDate, '125'],
    ['update', dayBefore(40), '126'],
    ['update', dayBefore(800), '127'],
  ] as const) {
    await request('pmz/pmzBabyHtWtRecord/save', height)
    const { id } = recordOf(12, 'baby_growth', ({ heigth }) => heigth === '124')!
    await openApp('/pages-pmz/aboutPerson/heightRecord', { query: { babyId } })
    const rows = [...document.querySelectorAll<HTMLElement>('.page .row')]
    rows.find((row) => row.textContent!.includes('124'))!.click()
    await flush(500)
    await type('请输入身高', newHeight)
    // The other phone acts after the form has been filled, so the form is based on a record that
    // is gone or has moved when it is submitted.
    await request(
      `pmz/pmzBabyHtWtRecord/${path}`,
      path === 'delete' ? { text: id } : { ...height, recordDate: newDate, id },
    )
    await tap('修改')
    expect(screenText()).toContain('提交成功')
    // The list shows the month of the saved height.
    expect(screenText()).toContain(`身高 ${newHeight}`)
    const stored = recordOf(12, 'baby_growth', ({ heigth }) => heigth === newHeight)
    // The form keeps the other phone's date if that is less than a year ago.
    expect(stored).toMatchObject({ recordDate: newHeight === '126' ? newDate : recordDate })
    // The old value must be gone in each case. If it remained, the edit would have created a
    // second record next to the first.
    expect(recordOf(12, 'baby_growth', ({ heigth }) => heigth === '124')).toBeUndefined()
  }
})

test('a height appears in the list even if its form was closed while it was being saved', async () => {
  await openApp('/pages/tabbar/my', { as: 12 })
  const { babyId } = recordOf(12, 'baby_growth')
  await openApp('/pages-pmz/aboutPerson/heightRecord', { query: { babyId } })
  await tap('+ 添加')
  await type('请输入身高', '131')
  await type('请输入体重', '28')
  const { fetch } = globalThis
  let answer = () => {}
  const waiting = new Promise<void>((resolve) => (answer = resolve))
  // Holds back each request until `answer` is called, and then forwards it to the real `fetch`.
  globalThis.fetch = async (...call) => (await waiting, fetch(...call))
  await tap('完成')
  // Later requests go straight through again. The one that has already started keeps waiting for
  // `answer`.
  globalThis.fetch = fetch
  // Closes the topmost overlay, which is the form whose request is still pending.
  overlays.at(-1)!.close()
  await flush(1000)
  await tap('+ 添加')
  await type('请输入身高', '132')
  // The first height is saved only now, while a second form with another value is open.
  answer()
  await flush(1000)
  expect(screenText()).toContain('身高 131')
  // Another form that the user has opened in the meantime stays open.
  expect(valueOf('请输入身高')).toBe('132')
})

test('a diary entry that is edited while another phone deletes it is saved as a new one', async () => {
  await openApp('/pages/tabbar/my', { as: 12 })
  const { request } = await otherUsers().logIn(12)
  const { id, babyId } = recordOf(12, 'baby_diary')
  await openApp('/pages-pmz/aboutPerson/keepadiary2', { query: { babyId, id } })
  await type('标题', '写了很久')
  // The entry is deleted after the editor has loaded it. Publishing must therefore fall back from
  // an update to a new record, or the text would be lost.
  await request('pmz/pmzBabyDiary/delete', { text: id })
  await tap('发布')
  expect(screenText()).toContain('修改成功')
  expect(recordOf(12, 'baby_diary', ({ title }) => title === '写了很久')).toBeDefined()
})

test('a diary entry opens with its card style, also if the backend sends it as a string', async () => {
  await openApp('/pages/tabbar/my', { as: 12 })
  const { id, babyId } = recordOf(12, 'baby_diary')
  await withOtherFormats(() => openApp('/pages-pmz/aboutPerson/keepadiary2', { query: { babyId, id } }))
  // Looks for the selected style on the last page. The class must be exactly `style` and one
  // digit, so an unselected or undefined style would fail.
  expect(document.querySelector('.page:last-of-type [aria-checked="true"]')?.className).toMatch(/^style\d$/)
})
