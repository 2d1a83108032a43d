import type { Offered } from './offerings'

/** An item that can be offered at an altar. */
export interface Good extends Omit<Offered, 'count'> {
  id: string
  /** Price of one piece, in cents. */
  cents: number
  /** Shop that sells the item: for altars or for deities. */
  shop: 'altars' | 'deities'
}

const DAY = 24
/** Id of wine, which public altars show in a vessel. */
export const WINE = 'wine'
type Line = [id: string, name: string, cents: number]
const shelf = (shop: Good['shop'], place: Good['place'], hours: number, lines: Line[]): Good[] =>
  lines.map(([id, name, cents]) => ({
    id: shop === 'altars' ? id : `deity-${id}`,
    name,
    cents,
    icon: `/seed/offerings/${id}.png`,
    place,
    hours,
    shop,
  }))

const light = (place: Good['place'], name: string, cents: number, hours: number): Good => ({
  id: place,
  name,
  cents,
  icon: '',
  place,
  hours,
  shop: 'altars',
})
/** Lights that are sold at the altar itself. */
export const lights = [
  light('lamp', '长明灯', 990, 30 * DAY),
  light('candle', '红烛', 200, 12),
  light('incense', '檀香', 100, 2),
]

export const goods: Good[] = [
  ...shelf('altars', 'plate', 3 * DAY, [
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
  ...shelf('altars', 'front', 3 * DAY, [
    ['chrysanthemum', '白菊', 390],
    ['lilies', '百合', 590],
    ['lotus', '莲花', 490],
    ['tea', '清茶', 180],
    [WINE, '米酒', 290],
  ]),
  ...shelf('altars', 'brazier', 1 / 60, [
    ['paper', '黄纸', 100],
    ['ingots', '金元宝', 200],
    ['paper-lotus', '纸莲花', 260],
    ['clothes', '寒衣', 390],
    ['house', '纸屋', 990],
    ['car', '纸车', 690],
    ['phone', '纸手机', 390],
  ]),
  ...shelf('deities', 'plate', 3 * DAY, [
    ['apples', '平安果', 300],
    ['oranges', '福橘', 300],
    ['peaches', '寿桃', 380],
    ['cakes', '素糕', 320],
  ]),
  ...shelf('deities', 'front', 3 * DAY, [
    ['lotus', '莲花', 490],
    ['tea', '清茶', 180],
  ]),
  ...shelf('deities', 'brazier', 1 / 60, [
    ['paper', '金纸', 100],
    ['ingots', '金元宝', 200],
  ]),
]
