/*
 * Uses forms of the running app while a picture is still being uploaded, to check what happens to
 * their data when the user leaves. `addPicture` starts an upload that stays pending until the test
 * calls `finishUpload`, so the order of leaving and finishing is under control. The last test
 * covers viewing and removing a finished upload.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, navigateTo } from '@/platform/navigation'
import { back, flush, openApp, screenText, tap, type, valueOf } from '../../../test/app'
import { rows } from '../../../test/records'

// Replaces only the choice of pictures and keeps the module's other functions.
vi.mock('@/platform/media', async (original) => ({
  ...(await original<object>()),
  chooseImages: async () => [new File(['x'], 'a.png', { type: 'image/png' })],
}))
/**
 * Does nothing until an upload starts. Each upload replaces it, so it ends the latest one.
 */
let finishUpload = () => {}
vi.mock('@/common/upload', () => ({
  uploadWithId: () => new Promise((resolve) => (finishUpload = () => resolve({ url: '/1.png' }))),
}))

const POST = '/pages-frs/home/fatie'
const DEALER = '/pages-frs/boss/qudaoshang'
async function open(url: string, query: Record<string, string>) {
  await navigateTo(url, query)
  await flush(600)
}
async function addPicture() {
  await tap('添加')
  await tap('从相册中选择')
  // The permission dialog doesn't appear in every case, so it is answered only if it is there.
  if (screenText().includes('允许')) await tap('允许')
}

test('a form that is left while its pictures are uploaded asks first, and sends nothing', async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  // The test data may already contain posts, so the count is compared instead of expecting none.
  const { length } = rows('community_posts')
  await open(POST, { fabuType: '1', huatiId: String(rows('community_topics')[0].id), huatiTitle: '话题' })
  await type('说说您的经历和想法', '修好了')
  await addPicture()
  await tap('发布')
  await back()
  expect(screenText()).toContain('离开后，填写的内容不会保留')
  // The answer decides, even if the upload ends before it.
  finishUpload()
  await flush()
  await tap('离开')
  // Leaves time for a late submission, which would show a message or add a post.
  await flush(2000)
  expect(currentPage().route).toBe('/pages/tabbar/my')
  expect(screenText()).not.toContain('发布成功')
  expect(rows('community_posts')).toHaveLength(length)
})

test('a form with a draft of its own says that it was not sent', async () => {
  await openApp('/pages/tabbar/my', { as: 9 })
  await open(DEALER, { lxtype: 'save' })
  await type('请填写企业名称', '瑞和广告')
  await addPicture()
  await tap('我已仔细阅读')
  await tap('提交申请')
  await back()
  expect(screenText()).toContain('还没有提交')
  finishUpload()
  await flush(2000)
  // This form is left without a question, and the finished upload doesn't bring it back.
  expect(currentPage().route).toBe('/pages/tabbar/my')
  await open(DEALER, { lxtype: 'save' })
  await tap('继续编辑')
  expect(valueOf('请填写企业名称')).toBe('瑞和广告')
})

test('an uploaded certificate opens at a tap, and can still be removed', async () => {
  await openApp('/pages-dvq/teachers/ruzhu', { as: 16 })
  await addPicture()
  finishUpload()
  await flush()
  await tap('查看')
  expect(document.querySelector('.van-image-preview')).not.toBeNull()
  // Closes the preview and not the page, as the next step still finds the button to remove the
  // picture.
  await back()
  await tap('移除')
  await tap('确定')
  expect(document.querySelectorAll('[aria-label="查看"]')).toHaveLength(0)
})
