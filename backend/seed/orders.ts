/*
 * Creates sample demand orders: eleven that are still open and sixteen that a provider has taken.
 * Both kinds go through `addOrder`, which stores an unpaid order and then completes a deposit
 * payment for it; taken orders are afterwards changed to their final state, provider and price.
 * Customers and takers must already exist, and each taker needs a provider entry. The bare import
 * of './services' runs that module before this one.
 */
import type { Score } from 'contract/vq/reviews'
import { visitDays, type OrderState } from 'records/vq/demand'
import { addressOfLandmark, landmark } from '../shared/place/landmarks'
import { completeByPlatform, placeOrder } from '../shared/money/orders'
import { ledger } from '../shared/money/ledger'
import { seed } from '../shared/store/seeds'
import { DAY } from '../shared/time/paid-periods'
import { categoryNamed } from '../vq/categories'
import { demandOrders, NO_PROVIDER } from '../vq/demand/order'
import { providersOf } from '../vq/demand/providers'
import { vip } from '../vq/member'
import { seededPerson } from './people'
import './services'
import { findUser } from './services/people'

type OrderData = [by: string | number, service: string, place: string, door: string, remark: string]

/** Orders that nobody has accepted yet. Their deposits are paid. */
const openOrders: OrderData[] = [
  [2, '空调维修', '平江路', '3幢502室', '客厅空调开了制热只吹冷风，外机有响声，麻烦带上检测工具。'],
  ['顾晓岚', '水龙头维修', '月光码头', '12幢1801室', '厨房龙头一直滴水，龙头是去年换的。'],
  ['沈立群', '管道疏通', '狮山路', '1号楼后厨', '后厨地漏返水，下午两点到四点之间最方便。'],
  [10, '日常保洁', '科技城', '7幢203室', '两室一厅，家里有一只猫，请别用太香的清洁剂。'],
  ['江映雪', '深度保洁', '苏州中心广场', '儿童成长中心二楼', '教室地垫和玩具都要擦一遍，需要儿童可用的清洁剂。'],
  ['陆雨桐', '油烟机维修', '观前街', '一楼', '油烟机声音很大，吸力也小了。'],
  ['戴春燕', '电路维修', '元和大厦', '9幢1101室', '一开热水器就跳闸。'],
  ['钱振华', '智能门锁安装', '昆山前进中路', '5幢601室', '锁已经买好了，门厚五厘米。'],
  ['范思远', '擦玻璃', '徐家汇', '18号楼2203室', '朝南一整面落地窗，里外都要擦。'],
  ['唐可欣', '老人陪护', '张江高科', '44弄3号101室', '奶奶八十二岁，腿脚不便，白天需要人陪着说说话、做一顿午饭。'],
  ['姚嘉木', '漏水检测', '滨江星光大道', '2幢904室', '楼下说天花板渗水，想先查清楚是哪里漏。'],
]

/**
 * A `yuan` or `score` of 0 means there is no price or rating yet. `daysAgo` dates the rating; for
 * unrated rows it still determines the creation and visit dates.
 */
type AcceptedOrderData = [
  ...OrderData,
  state: OrderState,
  taker: string | number,
  yuan: number,
  score: Score | 0,
  daysAgo: number,
]
const acceptedOrders: AcceptedOrderData[] = [
  [1, '洗衣机维修', '平江路', '知远里书屋', '脱水时整台机器会走路。', 'serving', 4, 0, 0, 0],
  [1, '灯具安装', '平江路', '知远里书屋', '书屋里六盏吊灯，层高四米，需要梯子。', 'billed', '丁一平', 360, 0, 1],
  [1, '家电清洗', '平江路', '知远里书屋', '两台挂机空调、一台油烟机。', 'ended', '孙巧云', 260, 0, 3],
  [1, '深度保洁', '平江路', '知远里书屋', '展览结束后的全屋打扫。', 'rated', '朱美玲', 680, 4, 12],
  [2, '冰箱维修', '平江路', '3幢502室', '冷藏室不制冷。', 'rated', 4, 220, 4, 5],
  ['顾晓岚', '空调维修', '月光码头', '12幢1801室', '漏水。', 'rated', 4, 180, 4, 9],
  ['沈立群', '洗衣机维修', '狮山路', '布草间', '两台商用洗衣机。', 'rated', 4, 460, 3, 16],
  ['陆雨桐', '水龙头维修', '观前街', '二楼', '换阀芯。', 'rated', 4, 60, 2, 24],
  ['江映雪', '家具安装', '苏州中心广场', '二楼', '十二张儿童桌。', 'rated', 1, 480, 4, 7],
  ['戴春燕', '灯具安装', '元和大厦', '9幢1101室', '吸顶灯。', 'rated', 1, 120, 3, 19],
  [10, '日常保洁', '科技城', '7幢203室', '每周一次。', 'rated', '朱美玲', 120, 4, 6],
  ['钱振华', '管道疏通', '观前街', '宿舍', '公用卫生间。', 'rated', '费长青', 160, 4, 8],
  ['沈立群', '电路维修', '狮山路', '配电间', '跳闸。', 'rated', '丁一平', 320, 4, 11],
  ['范思远', '日常保洁', '徐家汇', '18号楼2203室', '三室两厅。', 'rated', 5, 180, 4, 4],
  ['唐可欣', '月嫂', '张江高科', '44弄3号101室', '预产期下个月。', 'rated', 5, 12800, 4, 15],
  ['姚嘉木', '空调维修', '滨江星光大道', '2幢904室', '加氟。', 'rated', 6, 240, 3, 10],
]

/** Returns a time slot some days after `ms`. `turn` varies day and hour. */
const visitAfter = (ms: number, turn: number) => {
  // One index from 1 to 5 picks both day and slot, so at least six of each are needed. Turn 7
  // gives index 3: the fourth day and its fourth slot.
  const { day, slots } = visitDays(ms)[1 + (turn % 5)]
  return `${day} ${slots[1 + (turn % 5)]}`
}

function addOrder([user, service, place, door, remark]: OrderData, turn: number, createdAt: number): string {
  const customer = findUser(user)
  const { code, latitude, longitude } = landmark(place)
  const { id } = demandOrders.add({
    ...NO_PROVIDER,
    personId: customer.id,
    state: 'unpaid',
    vcId: categoryNamed(service).id,
    name: customer.nickname,
    phone: customer.phone,
    sex: customer.sex === '女' ? '女士' : '先生',
    address: addressOfLandmark(landmark(place)),
    door,
    code,
    latitude,
    longitude,
    remark,
    visit: visitAfter(Date.now(), turn),
    until: 0,
    leftBy: [],
    deposit: '',
    cents: 0,
    score: 0,
    ratedAt: 0,
    createdAt,
  })
  // The payment refers to the order's id, so the order has to be stored first.
  completeByPlatform(placeOrder('vq', 'deposit', { id }, customer).id)
  return id
}

seed(() => {
  const HOUR = 3600_000
  openOrders.forEach((orderData, turn) => addOrder(orderData, turn, Date.now() - (turn + 1) * 0.7 * HOUR))
  acceptedOrders.forEach(([customer, service, place, door, remark, state, provider, yuan, score, daysAgo], turn) => {
    const ratedAt = Date.now() - daysAgo * DAY
    // Creation lies 4 days before the rating: `daysAgo` 12 means created 16 days ago. With 0, the
    // order is only 5 hours old.
    const id = addOrder([customer, service, place, door, remark], turn, ratedAt - (daysAgo ? 4 * DAY : 5 * HOUR))
    // Takes the user's first provider entry. Destructuring throws if there is none.
    const { id: providerId, isSpecial, personId: providerPerson } = providersOf(findUser(provider).id)[0]
    const rating = score ? { score, ratedAt } : {}
    const visit = visitAfter(ratedAt - (daysAgo ? 4 * DAY : 0), turn)
    // Runs after the deposit is completed, so this state is the one that stays. It also replaces
    // the visit that `addOrder` counted from now, which would be too late for an old order. 680
    // yuan become 68000 cents.
    demandOrders.change(id, { ...rating, visit, state, providerId, isSpecial, providerPerson, cents: yuan * 100 })
  })
  vip.add(seededPerson(1).id, 365)
  for (const master of [1, 4]) ledger('vq points').add(seededPerson(master).id, 300, '师傅入驻礼包')
})
