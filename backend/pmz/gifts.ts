/*
 * Defines the gifts on offer, keeps each user's stock and gives gifts to the authors of videos.
 * The route checks the request against the current price, then `give` takes from the stock,
 * charges coins for the rest, adds popularity and records the gift. The author's share is stored
 * in that record and paid out only when they exchange it.
 */
import type { Gift } from 'contract/pmz/gifts'
import { yuan } from '../shared/money/ledger'
import { area, Refusal } from '../shared/request/area'
import { table, type Row } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { addPopularity } from './popularity'
import { coins } from './users'
import { videoIn } from './videos'

const { route, publicRoute } = area('pmz')

/**
 * Sent both as the HTTP status and as the code in the body.
 */
const TOO_FEW_COINS = 500

interface GiftType {
  id: string
  name: string
  /** Price in coins. The gift also adds this many popularity points. */
  price: number
}
/**
 * The position sets the id, which stored gifts and picture paths use. Add new gifts at the end, or
 * existing records will point to other gifts.
 */
const priced: [name: string, price: number][] = [
  ['小红花', 1],
  ['棒棒糖', 5],
  ['鼓掌', 10],
  ['小星星', 20],
  ['气球', 30],
  ['冰淇淋', 50],
  ['小鸡崽', 66],
  ['爱心', 99],
  ['泰迪熊', 160],
  ['生日蛋糕', 200],
  ['彩虹', 300],
  ['旋转木马', 520],
  ['小恐龙', 880],
  ['摩天轮', 1000],
  ['童话城堡', 1880],
  ['飞向太空', 2880],
]
const gifts = priced.map(([name, price], index): GiftType => ({ id: String(index + 1), name, price }))
/** Gifts with at least this price play a video. Cheaper ones show an animated picture. */
const MIN_VIDEO_PRICE = 1880
export function giftOf(id: unknown): GiftType {
  const gift = gifts.find((gift) => gift.id === String(id))
  if (!gift) throw new Refusal('该礼物已下架')
  return gift
}
/** Value of a coin, and the author's share of it, in cents. */
export const COIN = 10
/**
 * Half of a coin's value, so a gift of 880 coins is worth 8800 cents and earns the author 4400.
 */
const EARNED = 5
export const pictureOf = ({ id }: GiftType) => `/seed/gifts/${id}.png`

const [PICTURE, VIDEO] = [1, 2]
publicRoute('POST pmzGift/selectList', () =>
  gifts.map((gift): Gift => {
    const { id, name, price } = gift
    // True for gifts 15 and 16, which need an mp4 file instead of an animated picture.
    const hasVideo = price >= MIN_VIDEO_PRICE
    return {
      id,
      giftName: name,
      giftImg: pictureOf(gift),
      hitImgAnimation: `/seed/gifts/${id}.webp`,
      price,
      renqizhi: price,
      earnings: yuan(price * EARNED),
      dynamicEffect: `/seed/gifts/${id}-${hasVideo ? 'film.mp4' : 'effect.webp'}`,
      animationType: hasVideo ? VIDEO : PICTURE,
      animationPosition: 60,
      animationDuration: 3000,
    }
  }),
)

interface OwnedGift extends Row {
  personId: string
  giftId: string
  count: number
}
/**
 * Holds one row per user and gift. A row stays when its count reaches 0, so `of` filters it out.
 */
const stocks = table<OwnedGift>('children_owned_gifts', 'personId')
export const ownedGifts = {
  of: (personId: string) => stocks.find({ personId }).filter(({ count }) => count),
  count: (personId: string, giftId: string) => stocks.first({ personId, giftId })?.count ?? 0,
  // A negative count takes gifts away. The caller must make sure that enough are left.
  add(personId: string, giftId: string, count: number) {
    const stock = stocks.first({ personId, giftId }) ?? stocks.add({ personId, giftId, count: 0 })
    stocks.change(stock.id, { count: stock.count + count })
  },
}
route('POST pmzGiftOrder/selectCountByGiftType', ({ me }) =>
  ownedGifts.of(me.id).map(({ giftId, count }) => ({ giftId, giftCount: count })),
)

export interface StoredGift extends Row {
  /** Id of the user who gave the gift. */
  personId: string
  authorId: string
  videoId: string
  giftId: string
  count: number
  /** Coins that the giver has spent. */
  coins: number
  popularity: number
  /** Amount that the author gets for exchanging the gift. */
  cents: number
  /** 0 until the author exchanges the gift for money. */
  exchangedAt: number
}
export const givenGifts = table<StoredGift>('children_given_gifts', 'personId', 'authorId')
givenGifts.keepAfterDeletion()

/** Gives gifts to the author of a video. Uses the giver's owned gifts first, then coins. */
export function give(
  giver: { id: string },
  video: { id: string; personId: string },
  { id: giftId, name, price }: GiftType,
  count: number,
  createdAt?: number,
): StoredGift {
  // Giving 5 gifts at 20 coins with 2 in stock uses those 2 and spends 60 coins. Popularity still
  // rises by 100 and the author's share is 500 cents, as owned gifts count in full.
  const owned = Math.min(ownedGifts.count(giver.id, giftId), count)
  const spent = (count - owned) * price
  // Checked before anything is written, so a refusal leaves stock and coins untouched.
  if (coins.balance(giver.id) < spent) throw new Refusal('金币不足', TOO_FEW_COINS, undefined, TOO_FEW_COINS)
  if (owned) ownedGifts.add(giver.id, giftId, -owned)
  if (spent) coins.add(giver.id, -spent, `赠送${name}`, { createdAt })
  const points = count * price
  addPopularity(video.personId, points)
  return givenGifts.add({
    personId: giver.id,
    authorId: video.personId,
    videoId: video.id,
    giftId,
    count,
    coins: spent,
    popularity: points,
    cents: points * EARNED,
    exchangedAt: 0,
    createdAt,
  })
}

const MAX = 9999
route('POST pmzVideoGift/giveVideoGift', ({ me, data }) => {
  const gift = giftOf(data.giftId)
  const count = Number(data.giveCount)
  // A negative count would turn the charge in `give` into a credit.
  if (!Number.isInteger(count) || count < 1 || count > MAX) throw new Refusal('请选择礼物数量')
  // Compares the values the user saw with the current ones. Rounding is needed because 1.15 * 100
  // gives slightly less than 115.
  const isAsShown =
    Number(data.renqizhi) === count * gift.price &&
    Math.round(Number(data.earnings) * 100) === count * gift.price * EARNED
  if (!isAsShown) throw new Refusal('礼物已更新，请重新选择')
  const video = videoIn(data.videoId, me)
  give(me, video, gift, count)
  const title = video.title ? `《${video.title}》` : ''
  const text = `${me.nickname}给您的视频${title}送了${count}个${gift.name}，快去仓库看看吧。`
  notify(video.personId, 'pmz', '收到礼物', text)
})
