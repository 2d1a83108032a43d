/*
 * Checks in one run how giving a gift is paid for, using two logged-in users and the real routes.
 * The steps build on each other: a refused gift, one paid with coins, one that the rest of the
 * balance can't cover, and one from stock. Their order matters, since each balance is compared
 * with the one at the start.
 */
import { expect, test } from 'vitest'
import { openBackends } from '../testing'

const { logIn, app, payOnPhone } = openBackends()
/**
 * One gift costs 880 coins and brings the author 880 × 5 = 4400 cents, or 44 yuan.
 */
const DINOSAUR = { giftId: '13', renqizhi: 880, earnings: 44, giveCount: 1 }

async function viewer(position: number) {
  const { request, map, token } = await logIn(position)
  return {
    id: map.pmzUserId as string,
    token,
    call: async (path: string, data: object | string = {}) => (await request('pmz/' + path, data as object)).data,
  }
}

test('a gift uses owned gifts first, then coins, and needs enough of them', async () => {
  const [giver, author] = [await viewer(12), await viewer(11)]
  const { list } = await giver.call('pmzVideo/selectPage', { userId: author.id, pageNo: 1, pageSize: 1 })
  const give = (gift: object) => ({ ...gift, videoId: list[0].id, createId: giver.id, userId: author.id })
  const balance = async () => (await giver.call('user/getUser')).giftCoin
  const before = await balance()
  const unread = (await author.call('user/getUser')).notRead

  // Refused, because the value doesn't match the gift.
  await giver.call('pmzVideoGift/giveVideoGift', give({ ...DINOSAUR, earnings: 4400 }))
  expect(await balance()).toBe(before)
  await giver.call('pmzVideoGift/giveVideoGift', give(DINOSAUR))
  expect(await balance()).toBe(before - 880)
  expect((await author.call('user/getUser')).notRead).toBe(unread + 1)

  // Sends this request directly, because `call` returns only the data and hides the status.
  const headers = { token: giver.token, cookie: 'device=test', 'content-type': 'application/json' }
  const [method, body] = ['POST', JSON.stringify(give(DINOSAUR))]
  const url = 'http://app/vaxi-api/pmz/pmzVideoGift/giveVideoGift'
  const refused = await app.fetch(new Request(url, { method, headers, body }))
  expect(refused.status).toBe(500)
  expect(await refused.json()).toMatchObject({ code: 500 })
  expect(await balance()).toBe(before - 880)

  // Owned gifts are used first and cost no coins.
  const { id: orderId } = await giver.call('pmzGiftOrder/saveDistributor', {
    giftId: '13',
    giftCount: 1,
    price: '0.01',
  })
  // The price is 880 coins at 10 cents each, so 88.00 yuan.
  const payment = { orderId, type: 17, paymentMode: 2, money: '88.00' }
  await payOnPhone((await giver.call('alipay/getModelOrderInfoSign', payment)).orderStr)
  const owned = () => giver.call('pmzGiftOrder/selectCountByGiftType')
  expect(await owned()).toEqual([{ giftId: '13', giftCount: 1 }])
  await giver.call('pmzVideoGift/giveVideoGift', give(DINOSAUR))
  // The stock row still exists with count 0, but the list leaves it out.
  expect(await owned()).toEqual([])
  expect(await balance()).toBe(before - 880)
})
