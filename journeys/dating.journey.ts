/*
 * Tests a dating section with separate browsers for its members, and the picture it saves of a
 * certificate. In the first test two members chat, lose the server for a while and agree to
 * exchange contact details and photos, and a third one then checks that nothing of it shows for
 * outsiders. The second test compares a downloaded picture with a screenshot of the same card. The
 * steps of the chat build on each other, as the later ones need the conversation that the first
 * greeting started.
 */
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { userIdIn } from '../backend/shared/request/people'
import { seededPerson } from '../backend/seed/people'
import { pageText, startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test("two members chat despite a lost connection, and only they see each other's phone numbers and photos", async () => {
  const [teacher, nurse, stranger] = [await testApp.phone(13), await testApp.phone(10), await testApp.phone(1)]
  // Profiles are addressed by the user's id within this section, which is derived from the seeded
  // person's id, not by the position itself.
  const profileOf = (position: number) =>
    `${testApp.address}/#/pages-lnq/index/userDetail?userid=${userIdIn('lnq', seededPerson(position).id)}`
  const read = (phone: typeof nurse, text: string) => pageText(phone, text).waitFor()
  const say = async (phone: typeof nurse, text: string) => {
    await phone.getByPlaceholder('发消息...').fill(text)
    // Playwright otherwise matches parts of a name as well, so `exact` keeps longer labels that
    // contain this one out.
    await phone.getByRole('button', { name: '发送', exact: true }).click()
  }

  await teacher.goto(profileOf(10))
  await teacher.getByRole('button', { name: '打招呼' }).click()
  await say(teacher, '你好，你也喜欢老电影？')
  await nurse.goto(testApp.address + '/#/pages-lnq/news/news')
  await pageText(nurse, '你好，你也喜欢老电影？').click()
  await say(nurse, '喜欢！最近在看《小城之春》')
  await read(teacher, '小城之春')
  // Long links must not push the button off the screen.
  await say(nurse, 'https://novaru.example/' + 'a'.repeat(200))
  await read(teacher, 'novaru.example')
  // A long text must not let the user scroll the whole page away.
  await teacher.getByPlaceholder('发消息...').fill('你喜欢哪些电影？'.repeat(200))
  expect(
    await teacher
      .locator('.page-scroll')
      .last()
      .evaluate((page) => page.scrollHeight - page.clientHeight),
  ).toBe(0)

  await testApp.withoutServer(async () => {
    // The button to resend has to appear before the callback ends. Otherwise the server could be
    // back before the message has failed.
    await say(teacher, '周六影院重映，一起去？')
    await teacher.getByRole('button', { name: '重发' }).waitFor()
  })
  await teacher.getByRole('button', { name: '重发' }).click()
  await read(nurse, '周六影院重映，一起去？')

  await nurse.getByRole('button', { name: '交换微信' }).click()
  await nurse.getByRole('button', { name: '确定' }).click()
  await read(nurse, '等待通过')
  // The request is pending at this point, so the other side's contact must not be on the page yet.
  // After the consent both sides get each other's.
  expect(await teacher.getByText('novaru_10').count()).toBe(0)
  await teacher.getByRole('button', { name: '同意' }).click()
  await read(teacher, '许静怡的微信号: novaru_10')
  await read(nurse, '宋子墨的微信号: novaru_13')

  const lock = '交换照片后可查看'
  await teacher.goto(profileOf(10))
  await teacher.getByText(lock).click()
  await teacher.getByRole('button', { name: '确定' }).click()
  await nurse.goto(testApp.address + '/#/pages-lnq/news/systemMessage/systemMessage')
  await nurse.getByRole('button', { name: '同意' }).click()
  await read(nurse, '对方照片')
  await teacher.reload()
  // Waits for the reloaded profile to show its content. The count below doesn't wait and would
  // also be 0 on an empty page.
  await read(teacher, '关于我')
  expect(await teacher.getByText(lock).count()).toBe(0)

  await stranger.goto(profileOf(10))
  await read(stranger, lock)
  // Searches the whole HTML, so the contact mustn't be there even in hidden elements or
  // attributes.
  expect(await stranger.content()).not.toContain('novaru_10')
})

test("the saved picture of a couple's certificate looks like the page and has both names", async () => {
  const phone = await testApp.phone(1)
  await phone.goto(testApp.address + '/#/pages-lnq/mine/doubleHappiness/engagementContract/engagementContract')
  await phone.getByRole('button', { name: '关闭' }).click()
  await phone.getByLabel('第一个名字').fill('林晓')
  await phone.getByLabel('第二个名字').fill('周岩')
  const card = phone.locator('section').filter({ hasText: '定亲契约' }).last()
  // Starts listening before the click, as a download that begins earlier would be missed.
  const saving = phone.waitForEvent('download')
  await phone.getByRole('button', { name: '保存图片' }).click()
  // Brings both pictures to the same 90 by 160 pixels with three channels, so that their bytes can
  // be compared one by one whatever their original sizes.
  const small = (picture: string | Buffer) =>
    sharp(picture).resize(90, 160, { fit: 'fill' }).removeAlpha().raw().toBuffer()
  const saved = await small(await (await saving).path())
  const difference = async () => {
    const seen = await small(await card.screenshot())
    // The share of the 90 * 160 * 3 = 43,200 values that differ by more than 40. The limit of 0.01
    // below allows fewer than 432 of them, which leaves room for differences in smoothing.
    return seen.filter((value, index) => Math.abs(value - saved[index]) > 40).length / seen.length
  }
  // A toast covers the card at first, so compare repeatedly.
  await expect.poll(difference).toBeLessThan(0.01)
})
