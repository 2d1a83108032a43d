/*
 * Keeps a list of the accounts used on this phone as JSON under one storage key. Saving and
 * deleting both read the list through `getAccountList`, change it and write it back whole, so
 * entries that reading drops also disappear from the storage then.
 */
import type { SavedAccount } from 'contract/lnq/settings'
import { readAccount } from '@/common/accounts'
import { encrypt } from '@/platform/secrets'
import { storage } from '@/platform/storage'
import { loadOwnProfile } from './own-profile'

const KEY = 'multiAccounts'
const MAX_ACCOUNTS = 10

/** Returns the accounts that are saved on this phone, one for each user. */
export function getAccountList(): SavedAccount[] {
  let stored: unknown
  try {
    stored = JSON.parse(storage.get(KEY) || '[]')
  } catch {
    // Text that can't be parsed counts as an empty list, so the next save replaces it.
    return []
  }
  const byUser = new Map<string, SavedAccount>()
  for (const account of Array.isArray(stored) ? (stored as SavedAccount[]) : []) {
    const earlier = byUser.get(String(account.userId))
    // Of two entries for one user, the later login wins: 200 replaces 100, but not the other way
    // round. Entries without a user id are skipped.
    if (account.userId && !(Number(earlier?.loginTime) >= Number(account.loginTime)))
      byUser.set(String(account.userId), account)
  }
  return [...byUser.values()]
}
const saveAccountList = (accounts: SavedAccount[]) => storage.set(KEY, JSON.stringify(accounts))

export async function saveCurrentAccount() {
  const userInfo = await loadOwnProfile()
  const userId = String(userInfo.userId)
  const account: SavedAccount = {
    id: userId,
    userId,
    name: userInfo.nickName || null,
    // The profile may lack the phone number that was used for the login.
    phone: userInfo.tel || (await readAccount().catch(() => undefined))?.username || '',
    wechatNickname: userInfo.wxNickname ?? '',
    gender: userInfo.gender ?? '',
    avatar: userInfo.headImage || `/pages-lnq/static/user/${Number(userInfo.gender) === 1 ? 'male' : 'female'}.png`,
    token: await encrypt(storage.get('access_token')),
    refreshToken: '',
    tokenExpireTime: storage.get('tokenExpireTime') || null,
    userInfo,
    loginTime: Date.now(),
  }
  const others = getAccountList().filter((account) => String(account.userId) !== userId)
  // The current account has the newest login time, so an eleventh account pushes out the one whose
  // login is the oldest.
  saveAccountList([account, ...others].sort((a, b) => b.loginTime - a.loginTime).slice(0, MAX_ACCOUNTS))
}

export const deleteAccount = (userId: string) =>
  saveAccountList(getAccountList().filter((account) => String(account.userId) !== userId))
