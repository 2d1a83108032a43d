import type { LoginAnswer, SavedAccount } from 'contract/vj/session'
import type { AccountUserInfo } from 'contract/vj/user'
import { openInbox } from '@/platform/inbox'
import { encrypt, decrypt } from '@/platform/secrets'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { getPersonalMember, getUserInfo } from '@/utils/api-lnq'
import type { Body } from '@/utils/client'
import { requsetVj } from '@/utils/requset'
import { errorMessage, succeeded } from './responses'
import { broadcast } from './handover'
import { allowNotifications } from './notifications'
import { startSession, thisSession } from './session'

declare module './handover' {
  interface Events {
    accountSwitched: void
    updateChatList: void
  }
}

export const savedAccounts = () => JSON.parse(storage.get('infoArr') || '[]') as SavedAccount[]
const saveAccounts = (accounts: SavedAccount[]) => storage.set('infoArr', JSON.stringify(accounts))
export const forgetAccount = (id: string) => saveAccounts(savedAccounts().filter(({ mobile }) => mobile !== id))

function updateSaved(id: string, changes: Partial<SavedAccount>): boolean {
  const accounts = savedAccounts()
  const savedAccount = accounts.find(({ mobile }) => mobile === id)
  if (savedAccount)
    saveAccounts(accounts.map((account) => (account === savedAccount ? { ...savedAccount, ...changes } : account)))
  return Boolean(savedAccount)
}

export async function readAccount(): Promise<AccountUserInfo> {
  const response = await requsetVj({ url: 'userInfo', method: 'GET' })
  if (!succeeded(response) || !response.data) throw response
  const { id, username: phone } = response.data
  if (phone) updateSaved(id, { phone })
  return response.data
}

/** Rejects if the browser can't encrypt the token, for example over plain http. */
async function saveAccount({ data: token, map }: LoginAnswer) {
  const access_token = await encrypt(token)
  const { id, header, nickname, phone } = map.user
  // Removes other saved accounts with this phone number, as it belongs to this user now.
  saveAccounts(savedAccounts().filter((account) => account.mobile === id || account.phone !== phone))
  if (!updateSaved(id, { access_token, phone }))
    saveAccounts([...savedAccounts(), { mobile: id, header, nickname, access_token, phone }])
}

/** Starts the session after a login, saves the account and loads the user's dating profile and membership. */
export async function completeLogin(response: LoginAnswer) {
  startSession(response)
  openInbox()
  const isCurrent = thisSession()
  const [profile, member] = await Promise.allSettled([getUserInfo(), getPersonalMember(), saveAccount(response)])
  if (!isCurrent()) return
  const store = useUserStore()
  if (profile.status === 'fulfilled' && profile.value.data) store.setUserInfo(profile.value.data)
  store.isMember = Number(member.status === 'fulfilled' && member.value.data?.gradeId) || 0
  storage.set('isMember', store.isMember)
}

export const isLoginExpired = (error: unknown) =>
  [401, 1006].includes(Number((error as Partial<Body>)?.code)) || /失效|过期/.test(errorMessage(error))

/** Switches to a saved account without a password. The current session only ends if the login succeeds. */
export async function switchAccount({ phone, access_token }: Pick<SavedAccount, 'phone' | 'access_token'>) {
  // Older versions of the app stored the token unencrypted.
  const token = await decrypt(access_token).catch(() => access_token)
  const type = 'qiehuanzhanghao'
  const response = await requsetVj({
    url: 'login',
    data: { username: phone, password: '', type, codepass: '', access_token: token },
  })
  if (!succeeded(response)) throw response
  await completeLogin(response)
  void allowNotifications()
  broadcast('accountSwitched')
  broadcast('updateChatList')
  return response.message
}
