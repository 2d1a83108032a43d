/*
 * Follows conversations below articles and videos, and the giving of gifts, with failures placed
 * at single requests. A request that never arrives may simply be repeated, but one whose response
 * was lost has already taken effect. The gift test therefore compares the balance at the backend
 * and doesn't rely on the page's messages alone.
 */
import { expect, test } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withLostResponses, withoutNetwork } from '../../test/app'

test("a reply appears among the messages and links to its article, even if it can't be marked as read", async () => {
  await openApp('/pages-pmz/tabbar/message', { as: 12 })
  await tap('收到的评论')
  expect(screenText()).toMatch(/何秀兰.*评论了你的文章.*每天留十分钟只给老大/s)
  const row = [...document.querySelectorAll('article')].find((one) => one.textContent!.includes('每天留十分钟'))!
  const { fetch } = globalThis
  // Only the request that marks the notice as read fails, with an error code inside an ordinary
  // response. The others go to the saved `fetch`, which is put back even if the tap fails.
  globalThis.fetch = async (url, options) =>
    String(url).includes('readNotice') ? Response.json({ code: 500, message: '系统异常' }) : fetch(url, options)
  await tap(row.textContent!.trim()).finally(() => (globalThis.fetch = fetch))
  expect(screenText()).toContain('老大说“妈妈只喜欢弟弟”')

  await withoutNetwork(async () => {
    await type('快来积极发言吧~', '试过了，真有用[比心]')
    await tap('发送')
  })
  expect(screenText()).toContain('消息发送失败')
  // Sends the text that was kept after the failure. The code `[比心]` in it has to appear as a
  // picture.
  await tap('发送')
  expect(document.querySelector('.comments img[alt="[比心]"]')).not.toBeNull()
})

test('a video is commented and liked, and gets gifts if there are enough coins', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  const films = { pageNo: 1, pageSize: 1, videoTitle: '彩虹的七种颜色' }
  const { data } = await (await otherUsers().logIn(1)).request('pmz/pmzVideo/selectPage', films)
  const film = `/pages-pmz/index/mesgvioindex?id=${data.list[0].id}`
  await openApp(film, { as: 1 })

  await tap('评论')
  expect(screenText()).toContain('6条评论')
  await tap('展开1条回复')
  // Tapping a reply makes its writer the recipient, which the placeholder of the field then shows.
  await tap('太会了！')
  await type('回复:宋子墨', '我们家只找到五种')
  await tap('发送')
  expect(screenText()).toMatch(/7条评论.*我们家只找到五种刚刚/s)
  document.querySelector<HTMLElement>('.van-overlay')!.click()
  await flush(500)

  await tap('送礼物')
  await tap('飞向太空')
  await tap('赠送')
  await tap('确定')
  expect(screenText()).toMatch(/当前金币不足.*还差\d+.*立即充值1元/s)
  await tap('取消')
  await tap('棒棒糖')
  await tap('增加')
  // One 棒棒糖 costs 5 coins, so two cost 10.
  expect(screenText()).toContain('10.00')
  const coins = async () => Number((await (await otherUsers().logIn(1)).request('pmz/user/getUser')).data.giftCoin)
  const before = await coins()
  await tap('赠送')
  await withLostResponses(() => tap('确定'))
  expect(screenText()).toContain('网络异常')
  await tap('赠送')
  await tap('确定')
  expect(screenText()).toContain('赠送成功！')
  // The gift was confirmed twice, but the first confirmation had already been charged when its
  // response was lost. The balance drops by 10 and not by 20.
  expect(await coins()).toBe(before - 10)

  await tap('送礼物')
  await tap('棒棒糖')
  await tap('赠送')
  await withLostResponses(() => tap('确定'))
  await openApp(film)
  await tap('送礼物')
  await tap('棒棒糖')
  await tap('增加')
  await tap('赠送')
  await tap('确定')
  expect(screenText()).toMatch(/上次的内容已提交成功.*修改还没有提交/s)
  await tap('不用了')
  // The single gift with the lost response costs another 5, so 10 + 5 = 15 in total. The changed
  // order for two is declined and costs nothing.
  expect(await coins()).toBe(before - 15)
})
