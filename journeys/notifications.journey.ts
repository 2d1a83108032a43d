/*
 * Tests push notifications from the server's queue to the service worker and back into the app.
 * `pushMessage` stores a message, `wake` delivers a push without content of its own through the
 * browser's debugging protocol, and `shown` reads what the worker then displays. The two calls
 * belong together in this order, since the worker has to find the message when it wakes.
 */
import type { Page, Worker } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { seededPerson } from '../backend/seed/people'
import { pushMessage, removePushMessages } from '../backend/shared/talk/notices'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

/**
 * The same number selects the phone's login and the receiver of the messages.
 */
const USER = 2
/** Sends a push to the service worker of a phone whose app is closed, as a push service does. */
async function wake(phone: Page) {
  const session = await phone.context().newCDPSession(phone)
  // Listen before sending `ServiceWorker.enable`, because that command triggers the event with the
  // registration. Updates without a registration of this app are skipped.
  const registration = new Promise<string>((resolve) =>
    session.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      const known = registrations.find(({ scopeURL }) => scopeURL.startsWith(testApp.address))
      if (known) resolve(known.registrationId)
    }),
  )
  await session.send('ServiceWorker.enable')
  const event = { origin: testApp.address, registrationId: await registration, data: 'new' }
  await session.send('ServiceWorker.deliverPushMessage', event)
}
const NOTIFICATIONS = 'registration.getNotifications()'
/** Returns the texts of the phone's notifications. */
const shown = (worker: Worker) =>
  worker.evaluate<string[]>(`${NOTIFICATIONS}.then((all) => all.map(({ title, body }) => title + ': ' + body).sort())`)

/** Taps the newest notification that opens a page. */
const TAP = `${NOTIFICATIONS}.then((all) => {
  const notification = all.findLast(({ data }) => data)
  dispatchEvent(new NotificationEvent('notificationclick', { notification }))
})`

test('a closed app shows notifications, and a tap opens their page', async () => {
  const phone = await testApp.phone(USER)
  await phone.context().grantPermissions(['notifications'], { origin: testApp.address })
  await phone.goto(testApp.address)
  await phone.getByRole('button', { name: '确认' }).click()
  await phone.getByRole('button', { name: 'Lunetta' }).waitFor()
  // Until then, pushes are lost.
  await phone.evaluate('navigator.serviceWorker.ready.then(() => {})')
  const [worker] = phone.context().serviceWorkers()
  await phone.goto('about:blank')

  const { id } = seededPerson(USER)
  pushMessage(id, '订单进展', '师傅已接单', { type: '3' }, { about: 'order' })
  pushMessage(id, '陈医生', '您的检查结果出来了', { type: '3', area: 'zvra' })
  await wake(phone)
  // `shown` sorts the texts, so the order here isn't that of arrival. The doctor's message, sent
  // with an `area`, must appear as a neutral text without the name or the result.
  const texts = ['Novaru: 您有一条新消息', '订单进展: 师傅已接单']
  await expect.poll(() => shown(worker)).toEqual(texts)

  // Another phone has read the message meanwhile.
  removePushMessages('order')
  await wake(phone)
  // The order's notification is gone, and a push with nothing left to tell still shows a
  // notification.
  await expect.poll(() => shown(worker)).toEqual(['Novaru: 您有一条新消息', 'Novaru: 没有新消息'])

  // Replaces `openWindow` with the promise's resolver, so the path that the worker wants to open
  // becomes the result, and no window opens.
  const address = await worker.evaluate<string>(`new Promise((opened) => {
    clients.openWindow = opened
    ${TAP}
  })`)
  await phone.goto(testApp.address + address)
  await phone.waitForURL(/pages-qf\/home\/notice/)
  await expect.poll(() => shown(worker)).toEqual([])

  await phone.goto('about:blank')
  // Both messages are about the same order, so the second has to replace the first instead of
  // adding to it.
  for (const text of ['师傅已接单', '请支付30元']) {
    pushMessage(id, '订单进展', text, { type: '3' }, { about: 'order' })
    await wake(phone)
    await expect.poll(() => shown(worker)).toEqual([`订单进展: ${text}`])
  }
  await phone.goto(testApp.address + '/#/pages/seting/set')
  await phone.getByText('退出登录').waitFor()
  // This time the app is open, so the tap has to lead the existing page to the message.
  await worker.evaluate(TAP)
  await phone.waitForURL(/pages-vq\/message\/message4/)
  await phone.goBack()
  await phone.getByRole('button', { name: '退出登录' }).click()
  await phone.getByRole('button', { name: '是', exact: true }).click()
  // After logging out, the next user of the phone must not see the notifications of the last one.
  await expect.poll(() => shown(worker)).toEqual([])
})
