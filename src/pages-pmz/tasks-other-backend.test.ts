/*
 * Completes a task with a photo while the test decides when each upload ends. The mocked upload
 * stays pending until `arrive` is called, which makes it possible to close the panel, replace the
 * photo or save in between. `sent` collects what reaches the backend.
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'

vi.mock('@/platform/media', async (original) => ({
  ...(await original<object>()),
  chooseImages: async () => [new File(['x'], 'a.png', { type: 'image/png' })],
}))

/**
 * Each upload replaces this function, so it always finishes the latest one. An earlier upload that
 * was replaced stays pending.
 */
let arrive = (_address: string) => {}
vi.mock('@/common/upload', () => ({
  uploadWithId: () => new Promise((resolve) => (arrive = (url) => resolve({ url }))),
}))

let isDown = false
const sent: unknown[] = []
const at = stubBackend({
  paths: {
    'POST pmz/pmzBabyPersonallyInterested/selectBabyTaskProgressList': () =>
      isDown
        ? Response.json({}, { status: 502 })
        : {
            taskCount: 1,
            taskProgressCount: 0,
            pmzBabyPersonallyInterestedTaskList: [{ id: 7, title: '踩水坑', type: 0 }],
          },
    'POST pmz/pmzBabyPersonallyInterested/save'(photo) {
      sent.push(photo)
      // From here on the list can't be loaded, so the page has to show the completed task without
      // the backend's help.
      isDown = true
    },
  },
})

test("a task is completed with one photo, and stays completed if the list can't be reloaded", async () => {
  await openApp('/pages-pmz/aboutPerson/parentChildFun', { as: 1, at, query: { babyId: 5 } })
  await tap('踩水坑')
  await tap('添加')
  await tap('从相册中选择')
  await tap('允许')
  await tap('保存')
  document.querySelector<HTMLElement>('.van-overlay')!.click()
  await flush(500)
  arrive('/0.png')
  await flush()
  // The panel was closed before the upload ended. The photo must not be saved then, and the user
  // is told so.
  expect(screenText()).toContain('照片没有保存')

  await tap('踩水坑')
  await tap('添加')
  await tap('从相册中选择')
  arrive('/1.png')
  await flush()
  await tap('更换')
  await tap('从相册中选择')
  expect(document.querySelectorAll('[aria-label="添加"]')).toHaveLength(0)
  await tap('保存')
  // Saving was tapped while the second photo was still uploading. Nothing may be sent until its
  // address is known, least of all the replaced `/1.png`.
  expect(sent).toEqual([])
  arrive('/2.png')
  await flush()
  expect(sent).toEqual([{ babyId: '5', personallyInterestedTaskId: '7', image: '/2.png' }])
  // The backend last reported 0 of 1, so the page itself has to count the new completion.
  expect(screenText()).toMatch(/1\/1已完成.*保存成功/s)
  expect(screenText()).not.toContain('网络异常')
})
