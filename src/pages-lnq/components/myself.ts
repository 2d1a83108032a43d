import type { OwnProfile } from 'contract/lnq/profiles'
import { toastError } from '@/common/answers'
import { isGuest } from '@/common/session'
import { confirm, toast, withLoading } from '@/platform/dialogs'
import { currentPage, navigateTo } from '@/platform/navigation'
import { openSheet } from '@/platform/sheets'
import { useUserStore } from '@/store/user'
import { getPersonalMember, getUserInfo } from '@/utils/api-lnq'
import { tellSettled } from '@/utils/permission'
import { realName, UNDER_REVIEW } from '@/utils/real-name'
import memberOffer, { type Offered } from './member-offer.vue'
import wechatSheet from './wechat-sheet.vue'
import { isMatchmaker } from './yuelao/role'

/** Other names that backends use for fields of the user's own profile. */
const otherNames: Partial<Record<keyof OwnProfile, string[]>> = {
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
  const told = (await getUserInfo()).data as OwnProfile & Record<string, unknown>
  const named = Object.entries(otherNames).map(([field, others]) => [
    field,
    told[field] || others.map((name) => told[name]).find(Boolean) || told[field],
  ])
  const myself = { ...told, ...Object.fromEntries(named) } as OwnProfile
  useUserStore().setUserInfo(myself)
  return myself
}

/** Returns whether the user is logged in. Asks guests to log in. */
export function loggedIn(): boolean {
  if (!isGuest()) return true
  const question = { text: '请先登录', confirmText: '去登录', cancelText: '稍后再说' }
  void confirm(question).then((goes) => goes && navigateTo('/pages/login/login'))
  return false
}

const SETTLED = 2
/** How complete a profile has to be before the user can write to others, in percent. */
export const COMPLETE = 50

/**
 * Whether the user meets the requirements: a profile that is complete enough, being single, a verified identity. If
 * not, shows what is missing and a link to it. Returns false if the page was closed in the meantime.
 */
export async function mayMeet(...needs: ('complete' | 'single' | 'verified')[]): Promise<boolean> {
  const here = currentPage()
  const me = loggedIn() && (await withLoading(loadOwnProfile()).catch(toastError))
  if (!me || here !== currentPage()) return false
  if (needs.includes('complete') && Number(me.lnqPoic) < COMPLETE) {
    void askToComplete()
    return false
  }
  if (needs.includes('single')) {
    const may = await mayTalk(me)
    if (may === false) tellSettled()
    if (!may) return false
  }
  if (needs.includes('verified') && Number(me.authStatus) !== 1) {
    void askForRealName()
    return false
  }
  return true
}

/**
 * Only singles and matchmakers can write to others. Returns `undefined` if that can't be checked, after showing the
 * error.
 */
export const mayTalk = async ({ isSingle }: OwnProfile): Promise<boolean | undefined> =>
  Number(isSingle) !== SETTLED || (await withLoading(isMatchmaker()).catch(toastError))

async function askToComplete() {
  const text = '完善资料推荐更精准!\n您还未完善推荐可能不精准!\n请先去完善个人资料吧!'
  if (await confirm({ title: '完善资料', text, confirmText: '去完善' }))
    void navigateTo('/pages-lnq/mine/editPersonalProfile/editPersonalProfile')
}
async function askForRealName() {
  const here = currentPage()
  const state = await withLoading(realName()).catch(toastError)
  if (!state || here !== currentPage()) return
  if (state === 'waiting') return toast(UNDER_REVIEW)
  if (await confirm({ title: '实名认证', text: '请先进行实名认证', confirmText: '去实名' }))
    void navigateTo('/pages-lnq/mine/authentication/detail')
}

/** Asks for the WeChat id that others get with the user's consent. Returns whether it is set. */
export const typeWechat = (present = '') => openSheet<boolean>(wechatSheet, { present }, { dismissed: false })
/** Returns whether the user has a WeChat id. If there is none, asks for it first. */
export async function hasWechat(): Promise<boolean> {
  const me = await withLoading(loadOwnProfile()).catch(toastError)
  return Boolean(me && (me.wechatId || (await typeWechat())))
}

/** Whether the user is a member; others are offered a membership. */
export async function asMember(offered: Offered): Promise<boolean> {
  const response = loggedIn() && (await withLoading(getPersonalMember()).catch(toastError))
  if (!response) return false
  if (response.data?.vipId) return true
  if (await openSheet<boolean>(memberOffer, { offered }, { dismissed: false }))
    void navigateTo('/pages-lnq/mine/member/member')
  return false
}
