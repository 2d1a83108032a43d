import type { Area } from 'records/mini-apps'
import type { LoginAnswer, UserIds } from 'contract/vj/session'
import { confirm, toast } from '@/platform/dialogs'
import { currentPage, navigateTo, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { drafts, userStorage } from './user-storage'

const LOGIN = '/pages/login/login'

declare module '@/platform/storage' {
  interface Stored {
    /** The id of the user whose drafts were kept when the session expired. */
    draftsOf: string
  }
}

const listeners = new Set<() => void>()
let sessionCount = 0

/**
 * Returns a function that checks whether the current session is still active. Responses from an earlier session have to
 * be ignored.
 */
export function thisSession(): () => boolean {
  const countAtStart = sessionCount
  return () => countAtStart === sessionCount
}

export function onSessionEnd(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export function isGuest(): boolean {
  const ids = storage.get('userid')
  return !ids || !Object.keys(ids).length
}

export function userId(area: Exclude<Area, 'vj'>): string {
  const ids = storage.get('userid')
  const backend = area === 'dvq' || area === 'zvra' ? 'frs' : area
  return ids ? String(ids[`${backend}UserId`] ?? '') : ''
}

export function startSession({ data: token, map }: LoginAnswer) {
  if (storage.get('access_token')) endSession()
  const owner = storage.get('draftsOf')
  if (owner && owner !== map.vqappUserId) drafts.forget()
  storage.remove('draftsOf')
  sessionCount++
  const { frsUserId, lnqUserId, pmzUserId, xwUserId: kvrUserId, vqappUserId: vqUserId } = map
  storage.set('userid', { frsUserId, lnqUserId, pmzUserId, kvrUserId, vqUserId } satisfies UserIds)
  useUserStore().setToken(token)
}

/** Keys of dating conversations begin like this. Other versions may have stored them without `userStorage`. */
const CONVERSATION_KEYS = ['chatList', 'chat_messages_', 'chat_last_msg_id_', 'chat_user_']

function clearSession() {
  sessionCount++
  listeners.forEach((listener) => listener())
  storage.remove('userid')
  userStorage.forget()
  for (const start of CONVERSATION_KEYS) for (const key of storage.keys(start)) storage.remove(key)
  useUserStore().forgetUser()
}

/** Ends the session and deletes the user's drafts. */
export function endSession() {
  clearSession()
  drafts.forget()
}

/** Ends the session, but keeps drafts in case the same user logs in again. */
export function expireSession() {
  const owner = userId('vq')
  clearSession()
  storage.set('draftsOf', owner)
}

/** Returns unsent text. It is hidden while its author's session has expired, as somebody else may have the phone. */
export const unsentText = (key: string) => (isGuest() && storage.get('draftsOf') ? '' : drafts.get<string>(key))

let isMessageOpen = false
/** Ends the session, shows why, and then calls `go`. Does nothing while the message is already shown. */
async function endWithMessage(text: string, go: () => unknown) {
  if (isMessageOpen) return
  isMessageOpen = true
  expireSession()
  await confirm({ text, cancelText: '', hidesToasts: true })
  isMessageOpen = false
  go()
}
export const showExpired = () =>
  endWithMessage('登录状态已失效，请重新登录', async () => {
    if (currentPage().route !== LOGIN && !(await navigateTo(LOGIN))) await reLaunch(LOGIN)
  })
export const showKickedOut = (text: string) => endWithMessage(text, () => reLaunch(LOGIN))

/** Returns false for guests, after showing a message or the login page. */
export function needLogin(notice: 'page' | 'toast' = 'page'): boolean {
  if (!isGuest()) return true
  if (notice === 'toast') toast('请先登录账号！')
  else void navigateTo(LOGIN)
  return false
}
