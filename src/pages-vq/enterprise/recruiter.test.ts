/*
 * Runs the employer's side of recruiting in the whole app: managing positions, reading the list of
 * job seekers, and paying. Most tests start in the recruiting centre as user 3, tap their way
 * through and check the text or the route. Where a test needs a state that would take days to
 * reach, it changes the record in `table` first and opens the page afterwards, so that the page
 * loads the changed data.
 */
import { expect, test } from 'vitest'
import { currentPage, pageStack } from '@/platform/navigation'
import { flush, openApp, screenText, tap } from '../../../test/app'
import { recordOf, table } from '../../../test/records'

const CENTRE = '/pages-vq/enterprise/administration'

test('an employer can close a position, keep its paid list of job seekers, and open it again', async () => {
  await openApp(CENTRE, { as: 3 })
  await flush(400)
  expect(screenText()).toMatch(/产品经理招聘中.*投放：苏州市.*置顶\(7天\)/s)
  // Queries again on each call. The buttons below act on the first position, so the test makes
  // sure which one that is.
  const first = () => document.querySelector('.positions .own-position h3')!.textContent
  expect(first()).toBe('产品经理')
  // Opens the job seekers once before the position is closed. The later check then covers a list
  // that was already loaded and has to be updated.
  await tap('人才列表')
  await flush(400)
  await tap('职位管理')
  await flush(400)
  // The last button in the footer of the first position is the one that closes it.
  document.querySelector<HTMLElement>('.positions footer .van-button:last-child')!.click()
  await flush(500)
  expect(screenText()).toContain('确认关闭职位吗？已付费的置顶时间不会顺延')
  await tap('确认')
  await flush(400)
  ;[...document.querySelectorAll<HTMLElement>('.positions .van-tab')].at(-1)!.click()
  await flush(400)
  // The last tab lists the closed positions.
  expect(screenText()).toContain('产品经理已关闭')

  await tap('人才列表')
  await flush(400)
  const categories = () => [...document.querySelectorAll('.talents .van-tab')].map(({ textContent }) => textContent)
  // The category without an open position moves to the end, also on the page that was open before.
  expect(categories().at(-1)).toBe('产品经理')
  await tap('产品经理')
  await flush(400)
  // The job seekers stay visible although the position of their category is closed.
  expect(screenText()).toContain('程雅文')

  await tap('职位管理')
  await tap('重新上架')
  await flush(400)
  expect(screenText()).toContain('职位已重新上架')
})

test('an employer writes to a suitable job seeker about a position', async () => {
  await openApp(CENTRE, { as: 3, query: { tab: 'talents' } })
  await flush(400)
  await tap('前端工程师')
  await flush(400)
  // The matches come in the order on the screen. The conversation below is expected with the
  // second person.
  const talents = screenText().match(/邵俊杰|罗一鸣/g)!
  expect(talents).toHaveLength(2)
  await tap('立即沟通')
  await flush(400)
  // The employer writes as 3 to a job seeker as 5, the reverse of the roles when a job seeker
  // applies.
  expect(currentPage()).toMatchObject({
    route: '/pages-vq/message/privateChat',
    query: { shenfen: '3', toshenfen: '5' },
  })
  expect(screenText()).toContain(talents[1])
})

test("users without a company can't buy access to résumés", async () => {
  await openApp(CENTRE, { as: 2, query: { tab: 'talents' } })
  await flush(400)
  expect(screenText()).toContain('解锁人才')
  // Unlocking needs a published position, so this user gets a message instead of a payment page.
  await tap('去解锁')
  await flush(400)
  expect(screenText()).toContain('您当前未发布职位，请先去发布职位。')
})

test('recruiting days are ordered for one category and paid from the balance', async () => {
  await openApp('/pages-vq/enterprise/shaixuangangwei', { as: 1, query: { type: 'zhaopin' } })
  // Confirming without a number of days has to stop with a message. The choice that follows is
  // then accepted.
  await tap('确定')
  expect(screenText()).toContain('请选择招工时间')
  await tap('招工时间：')
  await tap('15天￥49.00')
  await tap('确定')
  await tap('技术研发')
  await tap('前端工程师')
  await tap('确定')
  await flush(500)
  // The price of the chosen period, 49.00, is handed to the payment page as text.
  expect(currentPage()).toMatchObject({ route: '/pages-vq/enterprise/pay', query: { money: '49.00' } })
  await tap('立即支付')
  // Iterating over the string gives single characters, since the keypad takes one key at a time.
  for (const digit of '202612') await tap(digit)
  await flush(1000)
  expect(screenText()).toContain('支付成功')
})

test('deleting a position returns to the recruiting centre, which is updated', async () => {
  await openApp(CENTRE, { as: 3 })
  await flush(400)
  await tap('客服专员')
  await flush(400)
  await tap('编辑')
  await flush(400)
  await tap('删除')
  await tap('确认')
  await flush(1000)
  // Compares the whole stack: the page of the position and its form must both be gone, or going
  // back would lead to a deleted position.
  expect(pageStack().map(({ route }) => route)).toEqual(['/pages/tabbar/home', CENTRE])
  // Looks inside the list itself, so text elsewhere on the page has no influence.
  expect(document.querySelector('.positions')!.textContent).not.toContain('客服专员')
})

test('a position is shown in a city, or nationwide between two days', async () => {
  await openApp('/pages-vq/enterprise/release', { as: 3 })
  // Compares the whole trimmed text of the field with the label. The chosen value is no obstacle,
  // because the value of an input isn't part of `textContent`.
  const row = (label: string) =>
    [...document.querySelectorAll<HTMLElement>('.page:last-of-type .van-field')].find(
      ({ textContent }) => textContent!.trim() === label,
    )!
  const value = (label: string) => row(label).querySelector<HTMLInputElement>('textarea, input')!
  // Opens the picker of a field, taps an option and returns the new value. The default "确定"
  // accepts what the picker has preselected.
  const choose = async (label: string, option = '确定') => {
    value(label).click()
    await flush(600)
    await tap(option)
    return value(label).value
  }
  expect(await choose('城市', '宿迁市')).toBe('宿迁市')
  await tap('全国')
  const today = await choose('起始日期')
  expect(today).toMatch(/^\d{4}-\d\d-\d\d$/)
  // The picker for the last day starts at the first day, so accepting it unchanged gives the same
  // date.
  expect(await choose('结束日期')).toBe(today)
  await tap('清除结束日期')
  expect(value('结束日期').value).toBe('')
  // A position is shown either in a city or nationwide. Changing this clears the fields of the other option.
  await tap('城市')
  // "宿迁市" was chosen at the start and must not come back after the detour through "全国".
  expect(value('城市').value).toBe('')
  await tap('全国')
  expect(value('起始日期').value).toBe('')
})

// One position is shown in a city and one nationwide, so both variants of the form are covered.
test.each([
  ['运营实习生', '苏州市'],
  ['前端工程师', '全国'],
])('%s can be changed, but not the place where it is shown', async (name, place) => {
  await openApp(CENTRE, { as: 3 })
  await flush(400)
  await tap(name)
  await flush(400)
  await tap('编辑')
  await flush(400)
  // The place is the value of an input, which `screenText` might not contain, so the values are
  // read directly.
  const values = () =>
    [...document.querySelectorAll<HTMLInputElement>('.page:last-of-type :is(input, textarea)')].map(
      ({ value }) => value,
    )
  expect(values()).toContain(place)
  await tap('发布')
  await flush(1000)
  expect(screenText()).toContain('保存成功')
})

test('a position is opened again with new dates after its last day', async () => {
  await openApp(CENTRE, { as: 3 })
  // Picks a nationwide position of user 3. `settlementType` 1 is what the form sends for "全国".
  const id = String(recordOf(3, 'positions', ({ settlementType }) => settlementType === 1).id)
  // Moves the last day 2 × 24 × 3,600,000 = 172,800,000 ms into the past.
  table('positions').change(id, { endsAt: Date.now() - 2 * 24 * 3600_000 } as object)
  await openApp('/pages-vq/enterprise/position', { query: { zhiweiId: id } })
  await flush(400)
  await tap('开启职位')
  await flush(400)
  expect(screenText()).toContain('选择新的日期，即可免费重新上架')
  await tap('编辑')
  await flush(400)
  // Publishing with the old dates is refused until a new first day has been chosen.
  await tap('发布')
  expect(screenText()).toContain('请选择年月')
  await tap('起始日期')
  await flush(600)
  await tap('确定')
  await tap('发布')
  await flush(1000)
  expect(currentPage().route).toBe('/pages-vq/enterprise/position')
  // The button for closing is offered again, which shows that the position is open.
  expect(screenText()).toContain('关闭职位')
})

test('a nationwide position whose payment was left can be paid later', async () => {
  await openApp(CENTRE, { as: 3 })
  const id = String(recordOf(3, 'positions', ({ settlementType }) => settlementType === 1).id)
  // With status 1 the position counts as unpaid, and its page offers "去支付".
  table('positions').change(id, { status: 1 } as object)
  await openApp('/pages-vq/enterprise/position', { query: { zhiweiId: id } })
  await flush(400)
  await tap('去支付')
  await tap('支付宝')
  await tap('立即支付')
  await tap('确认支付')
  await flush(1000)
  // After the payment the user is back on the page of the position, which must no longer ask for
  // money.
  expect(currentPage().route).toBe('/pages-vq/enterprise/position')
  expect(screenText()).toContain('关闭职位')
  expect(screenText()).not.toContain('去支付')
})

test('the top place can be booked for a paid position that opens later', async () => {
  await openApp(CENTRE, { as: 3 })
  const id = String(recordOf(3, 'positions', ({ settlementType }) => settlementType === 1).id)
  // The first day is five days ahead, so the position is paid but not yet shown.
  table('positions').change(id, { startsAt: Date.now() + 5 * 24 * 3600_000 } as object)
  await openApp('/pages-vq/enterprise/position', { query: { zhiweiId: id } })
  await flush(400)
  await tap('置顶')
  await flush(400)
  // The top place needs a date here, as it can't start before the position does.
  expect(screenText()).toContain('预约日期')
})
