/*
 * Takes ancestral halls through their life: creation with payment, choice for the tab, roles of
 * members and changes by several managers. Pages are driven as one user, while `hallOf` and direct
 * requests supply ids and act for others. Creating a hall costs money from the wallet, so the form
 * has to survive a wrong password and a detour to the top-up page. The last test relies on a
 * second manager saving between the loading and the saving of the page.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { seededPerson } from '../../../../backend/seed/people'
import { ledger } from '../../../../backend/shared/money/ledger'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withOtherFormats,
  withServerErrors,
} from '../../../../test/app'
import { pay } from '../../../../test/payments'

/**
 * The password is entered on keys on the screen, so each digit is a tap of its own, in order.
 */
async function typeDigits(password: string) {
  for (const digit of password) await tap(digit)
}
/**
 * Finds the id of a hall by its exact surname, as seen by the user at `position`. The stored name
 * is only 林, without 氏祠堂. If there is no such hall, reading ciTangId of undefined throws, so the
 * lookup is a check as well.
 */
const hallOf = async (position: number, surname: string): Promise<string> => {
  const caller = await otherUsers().logIn(position)
  const { data } = await caller.request('qpapi/ct/queryCondition', { condition: '', type: 0, state: 1 })
  return data.find(({ name }: { name: string }) => name === surname).ciTangId
}

test('a hall is created, paid from the balance, and chosen for the tab', async () => {
  await openApp('/pages-kvr/tabbar/index', { as: 1, query: { tab: 'ancestral' } })
  await flush(500)
  expect(screenText()).toContain('林氏祠堂')
  await tap('创建祠堂')
  await type('家族祠堂名称氏祠堂', '叶')
  await tap('完成 ￥1')
  // The address and the description are both still missing. The address is reported, and no
  // password is asked for yet.
  expect(screenText()).toContain('请选择家族祠堂地址')
  await tap('家族祠堂地址')
  await tap('确定')
  await type('家族祠堂简介', '叶氏世居锦江边。')
  await tap('完成 ￥1')
  await typeDigits('000000')
  expect(screenText()).toContain('支付密码错误')
  // A wrong password ends this payment but keeps the form, so the next attempt starts at the
  // button again.
  await tap('完成 ￥1')
  await typeDigits('202612')
  expect(screenText()).toContain('创建成功')
  await flush(1500)
  expect(currentPage().route).toBe('/pages-kvr/tabbar/index')
  expect(screenText()).toContain('叶氏祠堂')

  await tap('更多')
  await tap('切换祠堂')
  expect(screenText()).toMatch(/个人创建叶氏祠堂[^]*林氏祠堂[^]*亲友创建[^]*黄氏祠堂/)
  await type('搜索', '林')
  await tap('搜索')
  expect(screenText()).not.toContain('叶氏祠堂')
  await tap('展示在首页')
  expect(screenText()).toContain('设置成功')
  await back()
  expect(screenText()).toContain('林氏祠堂')
})

test('with too little money, the user tops up, comes back and creates the hall with the same input', async () => {
  await openApp('/pages/login/login', { as: 2 })
  const [wallet, { id }] = [ledger('vq'), seededPerson(2)]
  // Adding the negative balance brings the wallet to exactly 0, whatever it held before: with 50
  // it books -50.
  wallet.add(id, -wallet.balance(id), '提现')
  await openApp('/pages-kvr/quib/jiazu/chuangjiancitang')
  await type('家族祠堂名称氏祠堂', '苏')
  await type('家族祠堂地址', '江苏省')
  await type('家族祠堂简介', '苏氏一族')
  await tap('完成 ￥1')
  await tap('去充值')
  await type('请输入金额', '10')
  await pay('支付宝')
  await flush(1500)
  expect(currentPage().route).toBe('/pages-kvr/quib/jiazu/chuangjiancitang')
  // Nothing is typed again after the return, so this only works if the form has kept its input
  // during the payment.
  await tap('完成 ￥1')
  await typeDigits('202612')
  expect(screenText()).toContain('创建成功')
  expect(await hallOf(2, '苏')).toBeTruthy()
})

test('the creator assigns roles and removes members, and a refusal changes nothing', () =>
  withOtherFormats(async () => {
    await openApp('/pages/login/login', { as: 1 })
    const citangId = await hallOf(1, '林')
    await openApp('/pages-kvr/zor/jiazutang/qinyouUser', { query: { citangId } })
    expect(screenText()).toContain('吕秀珍当前亲友成员 成员')
    // The role must still read 成员 after the failed request. A page that changed the label early
    // and didn't take it back would fail here.
    await withServerErrors(async () => {
      await tap('设置管理员')
      expect(screenText()).toContain('吕秀珍当前亲友成员 成员')
    })
    await tap('设置管理员')
    expect(screenText()).toContain('吕秀珍当前亲友成员 管理')
    await tap('删除')
    await tap('确认')
    expect(screenText()).toContain('删除成功！')
    expect(screenText()).not.toContain('吕秀珍')
  }))

test("a manager can change a hall's description, but not delete the hall", async () => {
  await openApp('/pages/login/login', { as: 1 })
  // The hall is looked up as the user at position 15, while the page is used by the one at
  // position 1, who only manages it.
  const citangId = await hallOf(15, '黄')
  await openApp('/pages-kvr/zor/jiazutang/chaxunchuangjiancitang', { query: { citangId, types: 'chuangjian' } })
  expect(screenText()).not.toContain('删除')
  // The text contains a line break and tags, and the words between the tags must still appear on
  // the details page.
  await type('家族祠堂简介', '江夏黄氏。\n<b>扇枕温衾</b>')
  await tap('完成')
  expect(screenText()).toContain('修改成功')
  await openApp('/pages-kvr/jisi/details', { query: { citangId } })
  await flush(100)
  expect(screenText()).toContain('黄氏祠堂简介')
  expect(screenText()).toContain('扇枕温衾')
})

test("two managers who change a hall at the same time see each other's changes", async () => {
  await openApp('/pages/login/login', { as: 1 })
  const ciTangId = await hallOf(15, '黄')
  const manager = await otherUsers().logIn(15)
  const hall = async () => (await manager.request('qpapi/ct/queryCTById', { id: ciTangId })).data
  const { name, addr } = await hall()
  await openApp('/pages-kvr/zor/jiazutang/chaxunchuangjiancitang', { query: { citangId: ciTangId } })
  await type('家族祠堂简介', '黄香温席。')
  // Saved after the page has loaded the hall and before it saves, so the page now works with an
  // outdated state.
  await manager.request('qpapi/ct/updateCT', { ciTangId, name, addr: '湖北省-孝感市-云梦县', content: '江夏黄氏。' })
  await tap('完成')
  // The s flag lets the dot match line breaks, which may stand between the notice and the other
  // manager's text.
  expect(screenText()).toMatch(/这里刚才已有修改.*江夏黄氏。/s)
  await tap('返回修改')
  expect(await hall()).toMatchObject({ content: '江夏黄氏。' })
  await type('家族祠堂简介', '江夏黄氏，黄香温席。')
  await tap('完成')
  expect(screenText()).toContain('修改成功')
  // The description is the one typed last, but the address is the other manager's. Sending the
  // address that the page loaded at first would have undone that change.
  expect(await hall()).toMatchObject({ addr: '湖北省-孝感市-云梦县', content: '江夏黄氏，黄香温席。' })
  expect(addr).not.toContain('云梦县')
})
