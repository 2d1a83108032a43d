/*
 * Follows advertisers from writing and paying for an ad to its upload, and checks that
 * interruptions neither charge twice nor lose a correction. Requests are cut off or stripped of
 * their responses at chosen steps, after which the test continues as a user would and reads the
 * result from the screen or the backend. The last two tests cover a refused application and a
 * frozen advertiser. Users are chosen by number, and user 19 appears in three of the tests.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, reLaunch } from '@/platform/navigation'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withLostResponses,
  withoutNetwork,
  withServerErrors,
} from '../../test/app'
import { MP4_START, stubSavedVideo } from '../../test/files'
import { recordOf, table } from '../../test/records'

vi.mock('./components/choose-video', () => ({ chooseShortVideo: async () => new File([MP4_START], 'ad.mp4') }))

test('correcting the text of a paid ad updates the list of ads', async () => {
  const film = '/saved/film'
  await openApp('/pages/login/login', { as: 19 })
  stubSavedVideo(film)
  const write = async (text: string) => {
    await openApp('/pages-pmz/tabbar/videoY2', { query: { video: film, shuiyin: film } })
    // The page may offer earlier edits for the same video. They are continued, since the second
    // `write` isn't followed by a choice of category.
    if (screenText().includes('继续编辑')) await tap('继续编辑')
    await type('添加作品描述....', text)
  }
  const order = async () => {
    await tap('发 布')
    await tap('7天')
    await tap('支付宝')
    await tap('立即支付')
  }
  await write('周六试做')
  await tap('广告分类')
  await tap('确定')
  await tap('绘本')
  await order()
  // The payment's response is lost, so the page can't know that this video's ad is paid when it is
  // written and ordered again.
  await withLostResponses(() => tap('确认支付'))
  await write('周日试做')
  await order()
  // Offline, the corrected text can't be sent at this step, so it has to reach the backend later,
  // from the list of ads.
  await withoutNetwork(() => tap('知道了'))
  await openApp('/pages-pmz/user/adverPlacement')
  await tap('周六试做')
  await flush(2000)
  await back()
  expect(screenText()).toContain('周日试做')
  expect(screenText()).not.toContain('周六试做')
})

test('an ad is paid once, and its video can be uploaded again after errors', async () => {
  const film = '/saved/gone'
  await openApp('/pages-pmz/tabbar/videoY2', { as: 19, query: { video: film, shuiyin: film } })
  await type('添加作品描述....', '周末试坐')
  await tap('发 布')
  expect(screenText()).toContain('请选择广告分类！')
  await tap('广告分类')
  await tap('确定')
  await tap('绘本')
  await tap('手工')
  await tap('发 布')
  await tap('30天')
  expect(screenText()).toMatch(/钱包\s+\d/)
  await tap('立即支付')
  expect(screenText()).toContain('当前余额不足!')
  await tap('7天')
  await tap('支付宝')
  // The order is tried offline and then repeated, which must still lead to a single ad.
  await withoutNetwork(() => tap('立即支付'))
  await tap('立即支付')
  await tap('确认支付')
  await flush(2000)
  expect(screenText()).toContain('广告已付款，还差视频')
  // Simulates a reload of the page.
  await openApp('/pages-pmz/tabbar/chongzhi', { query: { data: { ...currentPage().query.data } } })
  expect(screenText()).toContain('广告已付款，还差视频')

  const guo = await otherUsers().logIn(19)
  const { list } = (await guo.request('pmz/pmzAdvertisingPublish/selectPage', { pageNo: 1, pageSize: 10 } as object))
    .data
  const [ad, older] = list
  expect(ad).toMatchObject({ videoName: '周末试坐', hobby: '绘本,手工', type: 3, site: '浙江省-杭州市-西湖区' })
  // A second ad from the repeated order would stand next in the list under the same name.
  expect(older.videoName).not.toBe('周末试坐')
  await openApp('/pages-pmz/user/adverPlacement', { as: 19 })
  expect(screenText()).toContain('待上传视频')
  await tap('周末试坐')
  const put = () => Promise.reject(new Error('The storage is full.'))
  // Saving to the cache fails from here on, yet the chosen video must still be uploaded and the ad
  // start its 7 days.
  vi.stubGlobal('caches', { open: async () => ({ put, delete: async () => true }) })
  await tap('选择视频')
  await flush(2000)
  expect(screenText()).toContain('剩余7天')
})

test('a refused application shows the reason, and can be changed and sent again', async () => {
  await openApp('/pages-pmz/user/advertiserfranchise', { as: 7 })
  expect(screenText()).toContain('看不出有效期')
  // Both numbers have eleven digits; the one starting with 108 is refused and the one with 128
  // passes.
  await type('请输入联系电话', '10800000007')
  await tap('重新申请')
  expect(screenText()).toContain('联系电话格式错误!')
  await type('请输入联系电话', '12800000007')
  await tap('重新申请')
  expect(screenText()).toContain('重新申请成功，请耐心等待')
  await openApp('/pages-pmz/user/advertiserfranchise', { as: 7 })
  expect(screenText()).toContain('提交审核中，请您耐心等待')
})

test('the link to an appeal appears after an error', async () => {
  await openApp('/pages-pmz/user/adverPlacement', { as: 19 })
  // Changes the backend's record directly, so the page can learn of it only by asking again.
  const freeze = (isFrozen: boolean) =>
    table('children_advertisers').change(String(recordOf(19, 'children_advertisers').id), { isFrozen } as object)
  for (const isFrozen of [true, false, true]) {
    freeze(isFrozen)
    await flush(5000)
    expect(screenText().includes('您被投诉了')).toBe(isFrozen)
  }
  // The loop above ended with a freeze, so both pages owe the user the link once requests succeed
  // again.
  for (const page of ['/pages-pmz/user/adverPlacement', '/pages-pmz/tabbar/user/instrument']) {
    await withServerErrors(async () => {
      await reLaunch(page)
      await flush(1000)
    })
    expect(screenText()).not.toContain('去申诉')
    await flush(5000)
    expect(screenText()).toContain('去申诉')
  }
})
