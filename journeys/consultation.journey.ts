/*
 * Plays one paid consultation from both sides, with a patient's and a doctor's browser on the same
 * test server. The patient asks and pays, the doctor answers and adds a fee, and the patient pays
 * that as well before the talk goes on and ends. Many waits look for what the other side just did,
 * so they also check that messages and changes of state reach a page that is already open.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { pageText, startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test('a patient pays for a consultation and an additional fee, and ends it', async () => {
  const [patient, doctor] = [await testApp.phone(2), await testApp.phone(9)]
  // Labels can occur more than once in the document, so this takes the match that comes last.
  const tap = (name: string) => patient.getByRole('button', { name }).last().click()
  const pay = async () => {
    await tap('立即支付')
    await tap('确认支付')
  }
  await patient.goto(testApp.address + '/#/pages-qf/home/moredoctor')
  await patient.getByText('顾怀仁').first().click()
  await tap('去咨询')
  for (const [place, text] of ['胸闷三天', '没有吃药', '要做什么检查？'].entries())
    await patient.locator('textarea').nth(place).fill(text)
  await tap('下一步')
  await patient.getByText('当前属于付费咨询').waitFor()
  await tap('下一步')
  await pay()
  await patient.getByRole('button', { name: '结束咨询' }).waitFor()

  await doctor.goto(testApp.address + '/#/pages-qf/doctor/huanzheList')
  await pageText(doctor, '要做什么检查？').click()
  await doctor.getByPlaceholder('发消息...').fill('先做心电图')
  await doctor.getByRole('button', { name: '发送' }).click()
  await pageText(patient, '先做心电图').waitFor()
  await doctor.getByRole('button', { name: '追加咨询费' }).click()
  await doctor.getByPlaceholder('请输入金额').fill('25.5')
  await doctor.getByRole('button', { name: '确认提交' }).click()
  await doctor.getByText('追加成功').waitFor()

  const message = patient.getByPlaceholder('发消息...')
  await message.fill('好的，今天就去')
  // This tap leads to the payment sheet. The draft has to survive the payment, because the next
  // tap on the button sends it without filling the field again.
  await tap('发送')
  // The sheet covers a row with the same label, so look for the button inside the sheet.
  await patient.getByRole('dialog').getByRole('button', { name: '去支付' }).click()
  await pay()
  await tap('发送')
  await pageText(doctor, '好的，今天就去').waitFor()
  await doctor.getByPlaceholder('发消息...').fill('检查后把结果发给我')
  await doctor.getByRole('button', { name: '发送' }).click()
  await pageText(patient, '检查后把结果发给我').waitFor()
  await tap('结束咨询')
  await tap('确认')
  await doctor.getByText('当前用户已结束咨询').waitFor()
  // `count()` doesn't wait, so this check relies on the wait above, which shows that the end has
  // reached the doctor's page.
  expect(await doctor.getByText('需退回费用').count()).toBe(0)
  await doctor.goto(testApp.address + '/#/pages-qf/doctor/shouyi')
  await doctor.getByText('85.50').first().waitFor()
})
