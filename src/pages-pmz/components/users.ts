/*
 * Loads the user and the earnings, and provides what profile pages build from them: menu entries,
 * the way to a homepage and an age. Both loaders write to user storage besides returning their
 * data. `ownEntries` takes the earnings as an optional argument, so the menu also works before
 * they are loaded.
 */
import type { Earnings } from 'contract/pmz/earnings'
import type { User, UserPreview } from 'contract/pmz/users'
import { markReported } from '@/common/responses'
import { expireSession } from '@/common/session'
import { userStorage } from '@/common/user-storage'
import type { Entry } from '@/components/frame/menu-entries.vue'
import { toast } from '@/platform/dialogs'
import { navigateTo, reLaunch } from '@/platform/navigation'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** Loads the user. Ends the session and throws if the account is frozen. */
export async function loadCurrentUser(): Promise<User> {
  const { data } = await request(pmzApi.GetUser, {}, 'GET', { quiet: true })
  if (String(data.state) === '0') {
    toast('账户已冻结')
    expireSession()
    // The delay leaves the message readable for a second before the login page opens. The error
    // below is thrown without waiting for that.
    setTimeout(() => void reLaunch('/pages/login/login'), 1000)
    throw markReported({ ...data })
  }
  userStorage.set('storage_userInfo', data)
  return data
}

export async function loadEarnings(): Promise<Earnings> {
  const { data } = await request(pmzApi.pmzUserOrderinfo, {}, 'POST', { quiet: true })
  const [distributor] = data.pmzDistributor ?? []
  const [advertiser] = data.pmzAdvertiserEnter ?? []
  // A 0 from the backend is stored as 1, other values as 2. Without a distributor in the response,
  // the value stored earlier stays.
  if (distributor) userStorage.set('ifLiquidation', Number(distributor.ifLiquidation) === 0 ? 1 : 2)
  if (advertiser) userStorage.set('advEnterId', advertiser.id)
  return data
}

const icon = (name: string) => `/pages-pmz/static/space/${name}.png`
/** Menu entries for the profile tab and the page with all functions. */
export const ownEntries = (earnings?: Earnings): Entry[] => [
  { text: '消息', icon: icon('message'), login: 'toast', to: '/pages-pmz/tabbar/message' },
  {
    text: '钱包',
    icon: icon('wallet'),
    login: 'toast',
    to() {
      // Without earnings or a distributor, the page gets an empty id.
      const distributorId = String(earnings?.pmzDistributor?.[0]?.distributorId ?? '')
      return navigateTo('/pages-pmz/billinquiry/billinquiry', { distributorId })
    },
  },
  { text: '仓库', icon: icon('warehouse'), login: 'toast', to: '/pages-pmz/giftRecord/giftRecord' },
]

/** `info` is shown until the homepage is loaded. */
export const openHomepage = (videouserId: string, info: UserPreview) =>
  void navigateTo('/pages-pmz/index/videoHomepageDetails/videoHomepageDetails', { videouserId, info })

/** Returns an age such as "5岁", or an empty string without a birthday. */
export function ageOf(birthday?: string | null) {
  // "2020-05-10" becomes 2020, 5 and 10. On 9 May 2025, the birthday is still to come, so the
  // result is 2025 - 2020 - 1, or "4岁". A missing birthday gives year 0 and returns early.
  const [year, month, day] = String(birthday ?? '')
    .split(/\D/)
    .map(Number)
  if (!year) return ''
  const today = new Date()
  const isBeforeBirthday = today.getMonth() + 1 < month || (today.getMonth() + 1 === month && today.getDate() < day)
  return `${today.getFullYear() - year - Number(isBeforeBirthday)}岁`
}
