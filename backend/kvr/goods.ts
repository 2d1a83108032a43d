/*
 * Lists what can be offered in the two shops, with price, place and duration. `itemsFor` expands
 * short tuples into full items that share a shop, place and duration. The `lights` are built
 * separately and aren't part of `goods`, so code that needs every item has to read both lists.
 */
import type { OfferedItem } from './offerings'

export interface ShopItem extends Omit<OfferedItem, 'count'> {
  id: string
  /** Price per piece. */
  cents: number
  shop: 'altars' | 'deities'
}

const DAY_HOURS = 24
export const WINE = 'wine'
type ItemData = [id: string, name: string, cents: number]
/**
 * Both shops sell 'apples', so the deities' item gets the id 'deity-apples'. The icon path uses
 * the id without the prefix, so both share one picture.
 */
const itemsFor = (shop: ShopItem['shop'], place: ShopItem['place'], hours: number, items: ItemData[]): ShopItem[] =>
  items.map(([id, name, cents]) => ({
    id: shop === 'altars' ? id : `deity-${id}`,
    name,
    cents,
    icon: `/seed/offerings/${id}.png`,
    place,
    hours,
    shop,
  }))

/**
 * The place is also the id, so there can be only one light per place.
 */
const light = (place: ShopItem['place'], name: string, cents: number, hours: number): ShopItem => ({
  id: place,
  name,
  cents,
  icon: '',
  place,
  hours,
  shop: 'altars',
})
/**
 * The lamp lasts 30 * 24 = 720 hours.
 */
export const lights = [
  light('lamp', '长明灯', 990, 30 * DAY_HOURS),
  light('candle', '红烛', 200, 12),
  light('incense', '檀香', 100, 2),
]

/**
 * Food and flowers last 3 * 24 = 72 hours, while things in the brazier last 1 / 60 hour, which is
 * one minute.
 */
export const goods: ShopItem[] = [
  ...itemsFor('altars', 'plate', 3 * DAY_HOURS, [
    ['apples', '平安果', 300],
    ['oranges', '福橘', 300],
    ['peaches', '寿桃', 380],
    ['grapes', '葡萄', 360],
    ['bananas', '香蕉', 280],
    ['pineapple', '菠萝', 480],
    ['rice', '米饭', 100],
    ['dumplings', '饺子', 260],
    ['cakes', '糕饼', 320],
    ['fish', '清蒸鱼', 880],
    ['chicken', '白切鸡', 980],
  ]),
  ...itemsFor('altars', 'front', 3 * DAY_HOURS, [
    ['chrysanthemum', '白菊', 390],
    ['lilies', '百合', 590],
    ['lotus', '莲花', 490],
    ['tea', '清茶', 180],
    [WINE, '米酒', 290],
  ]),
  ...itemsFor('altars', 'brazier', 1 / 60, [
    ['paper', '黄纸', 100],
    ['ingots', '金元宝', 200],
    ['paper-lotus', '纸莲花', 260],
    ['clothes', '寒衣', 390],
    ['house', '纸屋', 990],
    ['car', '纸车', 690],
    ['phone', '纸手机', 390],
  ]),
  ...itemsFor('deities', 'plate', 3 * DAY_HOURS, [
    ['apples', '平安果', 300],
    ['oranges', '福橘', 300],
    ['peaches', '寿桃', 380],
    ['cakes', '素糕', 320],
  ]),
  ...itemsFor('deities', 'front', 3 * DAY_HOURS, [
    ['lotus', '莲花', 490],
    ['tea', '清茶', 180],
  ]),
  ...itemsFor('deities', 'brazier', 1 / 60, [
    ['paper', '金纸', 100],
    ['ingots', '金元宝', 200],
  ]),
]
