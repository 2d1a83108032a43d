/*
 * Gathers what an account still holds in the mini-apps. `wallets` describes the money cards, and
 * `loadAssets` turns each card, together with a few coin balances and memberships, into a name, a
 * promised amount and a unit. The requests all start before anything is awaited, and every amount
 * then races one shared timeout. The settled results are read in request order: values other than
 * zero become texts in `assets`, and the names of failed or late ones go to `unknown`.
 */
import type { MyMoneyRecord } from 'contract/vj/wallet'
import { dataIfFound } from '@/common/responses'
import { userId } from '@/common/session'
import type { Query } from '@/platform/page-urls'
import { pmzApi } from '@/utils/api-pmz'
import { get } from '@/utils/http-lnq'
import { request } from '@/utils/request-pmz'
import { requset, requsetFrs, requsetKvr, requsetVj } from '@/utils/requset'

export interface Wallet {
  label: string
  page: string
  /**
   * Tells cards with the same page apart: Pimzel's four cards share one page and differ only in
   * `type`, from 0 to 3.
   */
  query?: Query
}
const PIMZEL = '/pages-pmz/billinquiry/qianbao'
const ZUVIRA = '/pages-qf/doctor/shouyi'
/** `group` and the keys of `cards` are field names in the response to "myMoney". */
export const wallets: { title: string; group: keyof MyMoneyRecord; cards: Record<string, Wallet> }[] = [
  { title: 'Novaru', group: 'vqapp', cards: { 1: { label: '钱包余额', page: '/pages-vq/user/money' } } },
  {
    title: 'Pimzel',
    group: 'pmz',
    cards: {
      1: { label: '钱包余额', page: PIMZEL, query: { type: 3 } },
      2: { label: '礼物收益', page: PIMZEL, query: { type: 0 } },
      3: { label: '文章收益', page: PIMZEL, query: { type: 1 } },
      4: { label: '推广收益', page: PIMZEL, query: { type: 2 } },
    },
  },
  {
    title: 'Zuvira',
    group: 'zvra',
    cards: {
      1: { label: '医生收益', page: ZUVIRA },
      2: { label: '护士收益', page: ZUVIRA, query: { type: 'hushi' } },
      3: { label: '民间医生收益', page: ZUVIRA, query: { type: 'minjian' } },
    },
  },
  { title: 'Dorsena', group: 'dvq', cards: { 1: { label: '钱包余额', page: '/pages-dvq/mine/qianbao' } } },
  { title: '代金券', group: 'djj', cards: { 1: { label: '代金券余额', page: '/pages/user/daijinjuan' } } },
]

const TIMEOUT_MS = 5000
/** Returns what users lose if they delete their account, and what couldn't be loaded. */
export async function loadAssets(): Promise<{ assets: string[]; unknown: string[] }> {
  const options = { quiet: true }
  // This one response feeds the amounts of every card in `wallets`, so if it is rejected or late,
  // all of those balances become unknown together.
  const money = dataIfFound(requsetVj({ url: 'myMoney', method: 'GET' }))
  const bills = { year: '', month: '', type: 2 } as const
  const points = requset({ url: 'memberMoneyRecord/searchByMidZhangDan', method: 'GET', data: bills })
  const advertisers = dataIfFound(request(pmzApi.pmzAdvertiserEnter, { mid: userId('pmz') }, 'POST', options))
  const children = dataIfFound(request(pmzApi.GetUser, {}, 'GET', options))
  const dating = dataIfFound(get('/coin/myCoin', {}, { hideErrorTip: true }))
  const business = dataIfFound(requsetFrs({ url: 'api/vaxi/user/getInfo' }))
  const family = dataIfFound(requsetKvr({ url: 'tgy/tgyMoneySum', data: {} }))
  const services = dataIfFound(requset({ url: 'member/selectMember' }))
  const datingMember = dataIfFound(get('/vip/myVipInfo', {}, { hideErrorTip: true }))
  // Keeps the first ten characters, the day in a text like YYYY-MM-DD hh:mm. A missing date stays
  // falsy, so the membership appears in neither list.
  const expiry = (date?: string | null) => date && `${date.slice(0, 10)}到期`
  const balances = wallets.flatMap(({ title, group, cards }) =>
    Object.entries(cards).map(([key, { label }]) => {
      // A record without this group or key gives undefined, which counts as nothing to lose and
      // not as unknown.
      const amount = money.then((record) => (record?.[group] as Record<string, unknown> | undefined)?.[key])
      // "代金券余额" already starts with its title "代金券" and stays as it is, while "钱包余额" below
      // "Pimzel" becomes "Pimzel钱包余额".
      return [label.startsWith(title) ? label : title + label, amount, '元'] as const
    }),
  )
  const requests: (readonly [name: string, amount: Promise<unknown>, unit?: string])[] = [
    ...balances,
    ['Pimzel广告余额', advertisers.then((list) => list?.[0]?.balance), '元'],
    ['Novaru积分', dataIfFound(points).then(async () => (await points).map?.score)],
    ['Pimzel金币', children.then((user) => user?.giftCoin)],
    ['Lunetta金币', dating.then((coins) => coins?.balance)],
    ['Faroshi金币', business.then((user) => user?.goldCoin)],
    ['Kelvaro金币', family.then((sum) => sum?.jbMoney)],
    ['Novaru会员', services.then((member) => expiry(member?.vipEndTime))],
    ['Lunetta会员', datingMember.then((member) => expiry(member?.expireDate))],
  ]
  // One timer serves all requests, so the whole wait is limited to about five seconds instead of
  // five for each amount.
  const timeout = new Promise((_, reject) => setTimeout(reject, TIMEOUT_MS))
  // The results keep the order of `requests`, which lets the loop below match them by index. A
  // rejected amount doesn't discard the others.
  const amounts = await Promise.allSettled(requests.map(([, amount]) => Promise.race([amount, timeout])))
  const [assets, unknown]: string[][] = [[], []]
  for (const [index, [name, , unit = '']] of requests.entries()) {
    const result = amounts[index]
    // An amount like "0.00" converts to 0 and is left out. An expiry text converts to NaN, which
    // isn't 0, so it is kept.
    if (result.status === 'rejected') unknown.push(name)
    else if (result.value && Number(result.value) !== 0) assets.push(`${name} ${String(result.value)}${unit}`)
  }
  return { assets, unknown }
}
