/*
 * Runs the feed against a stubbed backend that fails for one seller and holds back the response
 * for one tab. The second test uses the app that the first one opened, so they have to run in this
 * order.
 */
import { expect, test } from 'vitest'
import { flush, openApp, screenText } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'
import { loadVideos, RECOMMENDED } from './components/feed'

const film = (id: number, videoTitle: string, more = {}) => ({
  id,
  userId: id,
  userName: '小河',
  videoTitle,
  videoAddress: `https://films.example/${id}.mp4`,
  ...more,
})
const NEARBY = 2
let answerNearby = () => {}
const at = stubBackend({
  paths: {
    async 'POST pmz/pmzVideo/selectPagePush'({ labelType, pageNo }) {
      if (pageNo > 1) return { list: [] }
      if (labelType === NEARBY) {
        // Stays pending until the recommended videos are requested, so that this response comes
        // too late for its tab.
        await new Promise<void>((resolve) => (answerNearby = resolve))
        return { list: [film(9, '同城的')] }
      }
      setImmediate(answerNearby)
      // In these films, `userId` equals `id`. The seller check for film 1 gets a 502, which hides
      // it, film 3 gets a row and stays, and film 2 has no product.
      return { list: [film(1, '没人担保的', { productId: 5 }), film(2, '河边'), film(3, '可以买的', { productId: 6 })] }
    },
    'POST pmz/pmzDistributor/selectList': ({ userId }) =>
      String(userId) === '3' ? [{}] : Response.json({}, { status: 502 }),
    'POST pmz/pmzGlobalSetting/selectById': () => ({ advertisingRefshTime: 30 }),
    'POST pmz/pmzAdvertisingPublish/selectByAdvVideo': () => film(4, '风车八折', { isAdv: 1 }),
  },
})

test("a missing response about a seller doesn't affect other videos, and ads appear at their place", async () => {
  await openApp('/pages-pmz/index/index', { as: 1, at })
  expect(screenText()).toMatch(/河边.*可以买的/s)
  expect(screenText()).not.toContain('没人担保的')
  // The ad is due after 30 seconds, so it is missing at 29 and shown at 31.
  await flush(29_000)
  expect(screenText()).not.toContain('广告')
  await flush(2000)
  expect(screenText()).toMatch(/河边.*风车八折.*广告/s)
  expect(await loadVideos(RECOMMENDED, 2, true), 'nothing comes after the last video').toEqual([])
})

test('a late response for another tab is ignored', async () => {
  const button = (text: string) => [...document.querySelectorAll('button')].find((one) => one.textContent === text)!
  button('同城').click()
  button('推荐').click()
  await flush()
  expect(screenText()).toContain('河边')
  expect(screenText()).not.toContain('同城的')
})
