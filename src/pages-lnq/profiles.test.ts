import { afterEach, expect, test } from 'vitest'
import { currentPage, reLaunch } from '@/platform/navigation'
import { single } from '../../backend/seed/singles'
import { idOn } from '../../backend/shared/request/people'
import {
  openApp,
  others,
  pass,
  screenText,
  tap,
  type,
  withOtherForms,
  withoutNetwork,
  withRefusals,
} from '../../test/app'

const [XU, SONG, NEWCOMER] = [10, 13, 16]
const profile = () => `/pages-lnq/index/userDetail?userid=${idOn('lnq', single('晚晴').id)}`
const EDITOR = '/pages-lnq/mine/editPersonalProfile/editPersonalProfile'
afterEach(() => reLaunch('/pages/login/login'))

test('what could not be loaded says so, and never looks empty', async () => {
  await openApp('/pages/login/login', { as: SONG })
  for (const page of ['/pages-lnq/tabbar/index', profile(), EDITOR, '/pages-lnq/mine/HeadImage/HeadImage'])
    for (const failing of [withRefusals, withoutNetwork])
      await failing(async () => {
        await reLaunch(page)
        await pass(1000)
        expect(screenText(), page).toContain('重新加载')
        expect(screenText(), page).not.toMatch(/暂无|不存在/)
      })
})

test('profiles read the same when ids are numbers, codes texts and empty fields missing', async () => {
  await openApp('/pages/login/login', { as: SONG })
  for (const page of [profile(), EDITOR]) {
    const read = async () => {
      await reLaunch(page)
      await pass(1000)
      return screenText()
    }
    const usual = await read()
    await withOtherForms(async () => expect(await read()).toBe(usual))
    await reLaunch('/pages/login/login')
  }
})

test('a refused profile stays as it was typed, and the next tap saves all of it', async () => {
  await openApp(EDITOR, { as: SONG })
  await pass(500)
  await type('职业名称', '校长')
  await type('请输入微信号', 'song_new')
  await withRefusals(() => tap('保存'))
  expect(screenText()).not.toContain('保存成功')
  await tap('保存')
  expect(screenText()).toContain('保存成功')
  const { data } = await (await others().logIn(SONG)).ask('lnqapi/user/getMyInfo')
  expect(data).toMatchObject({ job: '校长', wechatId: 'song_new' })
})

test('somebody is asked once to exchange photos, and a newcomer first completes the own profile', async () => {
  await openApp(profile(), { as: XU })
  expect(screenText()).toContain('交换照片后可查看')
  await tap('交换照片后可查看')
  await tap('确定')
  await tap('交换照片后可查看')
  expect(screenText()).toContain('已申请，请勿重复')

  await openApp(profile(), { as: NEWCOMER })
  await tap('打招呼')
  expect(screenText()).toContain('请先去完善个人资料吧')
  await tap('去完善')
  expect(currentPage().route).toBe(EDITOR)
})
