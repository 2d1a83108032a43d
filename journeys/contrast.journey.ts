/*
 * Checks the contrast of texts on a sample of pages, after a first test has shown that the check
 * itself can be relied on to tell good from bad examples. That test uses a handmade page with one
 * paragraph or field per case. The others open a real page, wait for a known text and for movement
 * to end, and then expect an empty list.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { lowContrastTexts } from './contrast'
import { startTestApp, untilStill } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test('the contrast check measures readable texts against their actual background', async () => {
  const phone = await testApp.phone()
  // Three cases have to be reported. "faded" is black at 0.4 opacity on white, which gives #999999
  // and a ratio of about 2.8. "large" has about 3.5, which is enough at 30px but wouldn't be for
  // small text. The disabled button, the covered text and the one on a gradient are left out
  // whatever their colours.
  await phone.setContent(`<body style="color: #aaa; background: #fff">
    <p>pale</p>
    <p style="color: #666">dark</p>
    <p style="position: relative">on a dark sheet<i style="position: absolute; z-index: -1; inset: 0; background: #000"></i></p>
    <p style="color: #000; opacity: 0.4">faded</p>
    <p style="font-size: 30px; color: #888">large</p>
    <p style="background: linear-gradient(90deg, #fff, #000)">on a gradient</p>
    <button disabled>not now</button>
    <input placeholder="hint" style="color: #000"><style>::placeholder { color: #ccc }</style>
    <p style="position: relative">covered<i style="position: absolute; inset: 0; background: #fff"></i></p>`)
  expect((await lowContrastTexts(phone)).map(({ text }) => text)).toEqual(['pale', 'faded', 'hint'])
})

test.each([
  ['/pages/login/login', '去注册'],
  ['/pages/user/userInfo', '保存'],
  ['/pages-vq/worker/gerenxinxi', '求职意向'],
  ['/pages-kvr/tabbar/index', '廿四节气'],
  ['/pages-pmz/tabbar/message', '互相关注'],
  ['/pages-lnq/mine/member/member', '去支付'],
  ['/pages-frs/home/huatiList', '创业热议'],
  ['/pages-dvq/teachers/remenKecheng', '数学'],
  ['/pages-qf/searchdoctor/folk', '擅长'],
])('the texts of %s have enough contrast', async (path, text) => {
  const phone = await testApp.phone(1)
  await phone.goto(`${testApp.address}/#${path}`)
  await phone.getByText(text).first().waitFor()
  // Texts that are still fading in would be measured with a lower opacity than they end up with.
  await untilStill(phone)
  // Comparing with an empty list, not a length, makes a failure print each text with its selector,
  // ratio and colours.
  expect(await lowContrastTexts(phone)).toEqual([])
  await phone.context().close()
})
