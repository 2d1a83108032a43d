import type { OwnProfile } from 'contract/lnq/profiles'
import { toastError } from '@/common/responses'
import { isGuest } from '@/common/session'
import { confirm, toast, withLoading } from '@/platform/dialogs'
import { currentPage, navigateTo } from '@/platform/navigation'
import { openSheet } from '@/platform/sheets'
import { useUserStore } from '@/store/user'
import { getPersonalMember, getUserInfo } from '@/utils/api-lnq'
import { showNotSingle } from '@/utils/permission'
import { realNameStatus, UNDER_REVIEW } from '@/utils/real-name'
import memberOffer, { type MemberFeature } from './member-offer.vue'
import wechatSheet from './wechat-sheet.vue'
import { isMatchmaker } from './yuelao/role'

/** Other names that some backends use for these fields. */
const fieldAliases: Partial<Record<keyof OwnProfile, string[]>> = {
  userId: ['id'],
  nickName: ['nickname', 'name'],
  headImage: ['headImg', 'avatar'],
  gender: ['sex'],
  tel: ['phone'],
  wechatId: ['wx', 'wechat', 'weixin'],
  wxNickname: ['wechatNickName', 'wechatName', 'wechatNickname', 'wechatNick'],
  wxHeadimgurl: ['wechatHeadImg', 'wechatHeadImage', 'wechatHead'],
}

/** Loads the user's own profile and updates the store. */
export async function loadOwnProfile(): Promise<OwnProfile> {
  const data = (await getUserInfo()).data as OwnProfile & Record<string, unknown>
  const fields = Object.entries(fieldAliases).map(([field, aliases]) => [
    field,
    data[field] || aliases.map((name) => data[name]).find(Boolean) || data[field],
  ])
  const profile = { ...data, ...Object.fromEntries(fields) } as OwnProfile
  useUserStore().setUserInfo(profile)
  return profile
}

/** Returns whether the user is logged in. If not, a dialog offers the login. */
export function checkLogin(): boolean {
  if (!isGuest()) return true
  const dialog = { text: '请先登录', confirmText: '去登录', cancelText: '稍后再说' }
  void confirm(dialog).then((isConfirmed) => isConfirmed && navigateTo('/pages/login/login'))
  return false
}

const SETTLED = 2
/** How complete a profile has to be for conversations, in percent. */
export const MIN_COMPLETENESS = 50

/** Returns whether the user meets the requirements. If not, shows what is missing. */
export async function checkRequirements(...requirements: ('complete' | 'single' | 'verified')[]): Promise<boolean> {
  const page = currentPage()
  const profile = checkLogin() && (await withLoading(loadOwnProfile()).catch(toastError))
  if (!profile || page !== currentPage()) return false
  if (requirements.includes('complete') && Number(profile.lnqPoic) < MIN_COMPLETENESS) {
    void offerToComplete()
    return false
  }
  if (requirements.includes('single')) {
    const isAllowed = await canWrite(profile)
    if (isAllowed === false) showNotSingle()
    if (!isAllowed) return false
  }
  if (requirements.includes('verified') && Number(profile.authStatus) !== 1) {
    void offerVerification()
    return false
  }
  return true
}

/** Whether the user can write to others. Returns `undefined` after an error. */
export const canWrite = async ({ isSingle }: OwnProfile): Promise<boolean | undefined> =>
  Number(isSingle) !== SETTLED || (await withLoading(isMatchmaker()).catch(toastError))

async function offerToComplete() {
  const text = '完善资料推荐更精准!\n您还未完善推荐可能不精准!\n请先去完善个人资料吧!'
  if (await confirm({ title: '完善资料', text, confirmText: '去完善' }))
    void navigateTo('/pages-lnq/mine/editPersonalProfile/editPersonalProfile')
}
async function offerVerification() {
  const page = currentPage()
  const state = await withLoading(realNameStatus()).catch(toastError)
  if (!state || page !== currentPage()) return
  if (state === 'waiting') return toast(UNDER_REVIEW)
  if (await confirm({ title: '实名认证', text: '请先进行实名认证', confirmText: '去实名' }))
    void navigateTo('/pages-lnq/mine/authentication/detail')
}

/** Opens a form for the WeChat id. Returns whether it was saved. */
export const editWechatId = (currentId = '') => openSheet<boolean>(wechatSheet, { currentId }, { dismissValue: false })
/** Asks for a missing WeChat id. Returns whether there is one now. */
export async function ensureWechatId(): Promise<boolean> {
  const profile = await withLoading(loadOwnProfile()).catch(toastError)
  return Boolean(profile && (profile.wechatId || (await editWechatId())))
}

/** Returns whether the user has a membership. If not, offers one or the login. */
export async function checkMembership(feature: MemberFeature): Promise<boolean> {
  const response = checkLogin() && (await withLoading(getPersonalMember()).catch(toastError))
  if (!response) return false
  if (response.data?.vipId) return true
  if (await openSheet<boolean>(memberOffer, { feature }, { dismissValue: false }))
    void navigateTo('/pages-lnq/mine/member/member')
  return false
}
