/*
 * Answers the public routes that list, filter and search a fixed catalogue of home services. When
 * the module loads, the nested catalogue is numbered into groups and then flattened into a list of
 * entries, and the lookups and routes read these two. Other modules can look up an entry by name
 * or id, or ask whether an id belongs to a repair group.
 */
import type { HomeCategory } from 'contract/vq/categories'
import { area, Refusal } from '../shared/request/area'

const { publicRoute } = area('vq')

const iconUrl = (icon: string) => `/seed/services/${icon}.png`

const catalogue: [group: string, entries: [name: string, picture: string][]][] = [
  [
    '保洁收纳',
    [
      ['日常保洁', 'broom'],
      ['深度保洁', 'soap'],
      ['开荒保洁', 'bucket'],
      ['擦玻璃', 'window'],
      ['家电清洗', 'bubbles'],
      ['沙发清洗', 'couch-and-lamp'],
      ['除螨消杀', 'microbe'],
      ['整理收纳', 'card-file-box'],
    ],
  ],
  [
    '家人照护',
    [
      ['月嫂', 'baby'],
      ['育儿嫂', 'baby-bottle'],
      ['住家保姆', 'house-with-garden'],
      ['钟点工', 'alarm-clock'],
      ['老人陪护', 'older-person'],
      ['陪诊服务', 'hospital'],
      ['上门做饭', 'cooking'],
      ['宠物喂养', 'cat'],
    ],
  ],
  [
    '家电维修',
    [
      ['空调维修', 'snowflake'],
      ['冰箱维修', 'ice'],
      ['洗衣机维修', 't-shirt'],
      ['热水器维修', 'shower'],
      ['电视维修', 'television'],
      ['油烟机维修', 'pot-of-food'],
      ['燃气灶维修', 'fire'],
      ['净水器维修', 'potable-water'],
    ],
  ],
  [
    '水电管道',
    [
      ['水龙头维修', 'droplet'],
      ['管道疏通', 'cyclone'],
      ['马桶维修', 'toilet'],
      ['电路维修', 'electric-plug'],
      ['灯具安装', 'light-bulb'],
      ['卫浴安装', 'bathtub'],
      ['漏水检测', 'magnifying-glass-tilted-left'],
      ['地暖清洗', 'thermometer'],
    ],
  ],
  [
    '房屋修缮',
    [
      ['墙面粉刷', 'paintbrush'],
      ['防水补漏', 'umbrella'],
      ['门窗维修', 'door'],
      ['瓷砖修补', 'brick'],
      ['家具安装', 'chair'],
      ['家具维修', 'carpentry-saw'],
    ],
  ],
  [
    '开锁安防',
    [
      ['开锁', 'key'],
      ['换锁芯', 'locked-with-key'],
      ['智能门锁安装', 'mobile-phone'],
      ['监控安装', 'video-camera'],
    ],
  ],
  [
    '搬家回收',
    [
      ['居民搬家', 'delivery-truck'],
      ['小件搬运', 'package'],
      ['旧物回收', 'recycling-symbol'],
      ['同城跑腿', 'motor-scooter'],
    ],
  ],
  [
    '电脑数码',
    [
      ['电脑维修', 'laptop'],
      ['手机维修', 'mobile-phone'],
      ['打印机维修', 'printer'],
      ['网络布线', 'satellite-antenna'],
    ],
  ],
]

/** Groups have the ids 100, 200 …, and the entries of the first group 101, 102 … */
const groups = catalogue.map(([nickname, entries], index) => {
  // Ids follow from positions: the third group is 300 and its second entry 302. Inserting a group
  // or entry shifts the ids behind it. `isRepair` keeps just the first digit, so there may be at
  // most nine groups with 99 entries each.
  const id = (index + 1) * 100
  return {
    id: String(id),
    nickname,
    subList: entries.map(([name, picture], entryIndex): HomeCategory => ({
      id: String(id + entryIndex + 1),
      cid: String(id),
      nickname: name,
      icon: iconUrl(picture),
    })),
  }
})
const categories = groups.flatMap(({ subList }) => subList)

export const categoryNamed = (name: string) => {
  const found = categories.find(({ nickname }) => nickname === name)
  if (!found) throw new Error(`There is no service ${name}`)
  return found
}

/**
 * Compares as text, so 302 and '302' both match. Group ids such as '300' are refused, because only
 * entries are searched.
 */
export function categoryOf(id: unknown) {
  const found = categories.find((category) => category.id === String(id))
  if (!found) throw new Refusal('服务类型不存在')
  // Adds the group's name to a copy, which keeps it out of the entries that the routes share.
  return { ...found, group: groups.find((group) => group.id === found.cid)!.nickname }
}

/**
 * These must equal group names in the catalogue, as a group that isn't listed counts as
 * housekeeping. For '302', `isRepair` looks up group '300'; an id whose first digit has no group
 * makes it throw.
 */
const REPAIRS = ['家电维修', '水电管道', '房屋修缮', '开锁安防', '电脑数码']
/** Whether the category with this id is a repair service. All others are housekeeping. */
export const isRepair = (id: string) =>
  REPAIRS.includes(groups.find((group) => group.id === id.slice(0, 1) + '00')!.nickname)

/**
 * Each name must exist in the catalogue, or the request for `home/sort` throws.
 */
const POPULAR = '日常保洁 空调维修 管道疏通 开锁 居民搬家 月嫂 家电清洗 水龙头维修 老人陪护'.split(' ')

publicRoute('GET visitingCategory/searchAllList', () => groups)
/** `isSpecial`: 1 only housekeeping, 2 only repairs, otherwise both. */
publicRoute('GET visitingCategory/searchListYJ', ({ data: { isSpecial } }) =>
  groups
    .filter(({ id }) => ![1, 2].includes(Number(isSpecial)) || isRepair(id) === (Number(isSpecial) === 2))
    .map(({ id, nickname }) => ({ id, nickname })),
)
publicRoute('GET visitingCategory/searchListEJ', ({ data }) => categories.filter(({ cid }) => cid === String(data.cid)))
/** Number of characters after which a search is cut off, as long ones block other requests. */
const MAX_LENGTH = 100
/** Returns the categories with this text in their name or, if there are none, those with most of its words. */
function findCategories(search: string) {
  const text = search.trim().slice(0, MAX_LENGTH)
  // An empty text is part of every name, so an empty search returns the whole list.
  const found = categories.filter(({ nickname }) => nickname.includes(text))
  if (found.length) return found
  // Overlapping pairs stand in for words: 空调清洗 gives 空调, 调清 and 清洗. 空调维修 and 家电清洗 each contain one
  // of them, which is the highest count, so both are returned.
  const pairs = Array.from(text.slice(0, -1), (_, start) => text.slice(start, start + 2))
  const matches = ({ nickname }: HomeCategory) => pairs.filter((pair) => nickname.includes(pair)).length
  const most = Math.max(...categories.map(matches))
  // Without any matching pair, a name must contain all characters in any order, so 洗电 still finds
  // 家电清洗.
  return categories.filter((category) =>
    most ? matches(category) === most : [...text].every((character) => category.nickname.includes(character)),
  )
}
publicRoute('GET visitingCategory/eJ/nickName', ({ data }) => findCategories(String(data.nickname ?? '')))
publicRoute('GET home/sort', () => [
  ...POPULAR.map(categoryNamed),
  { id: '0', cid: '-1', nickname: '全部服务', icon: iconUrl('all') } satisfies HomeCategory,
])
