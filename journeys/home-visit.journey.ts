/*
 * Takes a home visit from the invitation to its completion, with a nurse and a patient in separate
 * browsers. The nurse accepts, the patient pays and gets a code, and the nurse proves the visit
 * with it. Between payment and scan the test sets the start of the visit back in the backend's own
 * records, instead of waiting. The code travels as a screenshot of the patient's page.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { cares } from '../backend/zvra/care/record'
import { startTestApp, untilStill } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test("a nurse accepts a home visit, is paid and scans the patient's code", async () => {
  const [patient, nurse] = [await testApp.phone(2), await testApp.phone(10)]
  await nurse.goto(testApp.address + '/#/pages-qf/doctor/shangmen?type=2')
  await nurse.getByRole('button', { name: '不允许' }).click()
  await nurse.getByRole('button', { name: '接受邀请' }).click()
  await nurse.getByRole('button', { name: '确定' }).click()
  await nurse.getByText('待服务').waitFor()

  await patient.goto(testApp.address + '/#/pages-qf/home/xunyihenji')
  await patient.getByText('上门服务').click()
  await patient.getByText('待服务').click()
  await patient.getByRole('button', { name: '医师已接受，去支付' }).click()
  await patient.getByRole('button', { name: '立即支付' }).click()
  await patient.getByRole('button', { name: '确认支付' }).click()
  await patient.getByAltText('核销码').waitFor()
  // A picture taken while the page still moves could show the code distorted or half covered.
  await untilStill(patient)
  const code = await patient.getByAltText('核销码').screenshot()
  // Visits can't be completed right after the payment.
  for (const { id } of cares.find({ state: 'serving', isVisit: true })) cares.change(id, { heldAt: 0 })

  await nurse.locator('article', { hasText: '苏婉清' }).first().click()
  await nurse.getByRole('button', { name: '我已上门，去核销' }).click()
  await nurse.getByRole('button', { name: '允许', exact: true }).click()
  // Waits for the file chooser and clicks at the same time, because waiting after the click could
  // miss the event.
  const [album] = await Promise.all([
    nurse.waitForEvent('filechooser'),
    nurse.getByRole('button', { name: '相册' }).click(),
  ])
  // Uploads the screenshot from memory as if it were a photo from the album, so the scan needs no
  // camera image.
  await album.setFiles({ name: 'code.png', mimeType: 'image/png', buffer: code })
  await nurse.getByRole('button', { name: '确定' }).click()
  await nurse.getByText('服务已完成').waitFor()
  // The patient's page isn't reloaded, so the completion has to reach it by itself. The code must
  // be gone by then.
  await patient.getByText('订单已完成').waitFor()
  expect(await patient.getByAltText('核销码').count()).toBe(0)
})
