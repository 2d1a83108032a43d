import type { Area } from 'records/mini-apps'
import type { LoginAnswer, UserIds } from 'contract/vj/session'
import { confirm, toast } from '@/platform/dialogs'
import { navigateTo, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { drafts, own } from './own'

const LOGIN = '/pages/login/login'

declare module '@/platform/storage' {
  interface Stored {
    /** Whose drafts they are while they wait for their writer. */
    draftsOf: string
  }
}

const listeners = new Set<() => void>()
let sessions = 0

/** Tells later whether the session of this moment still runs. An answer that comes after it is nobody's any more. */
export function thisSession(): () => boolean {
  const started = sessions
  return () => started === sessions
}

/** Calls the listener whenever a session ends, until the returned function is called. */
export function onSessionEnd(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export function isGuest(): boolean {
  const ids = storage.get('userid')
  return !ids || !Object.keys(ids).length
}

/** The user's id in a mini-app; the empty text for a guest. */
export function userId(area: Exclude<Area, 'vj'>): string {
  const ids = storage.get('userid')
  const backend = area === 'dvq' || area === 'zvra' ? 'frs' : area
  return ids ? String(ids[`${backend}UserId`] ?? '') : ''
}

/** What every login does, whichever way it came about. The session of another user ends first. */
export function begin({ data: token, map }: LoginAnswer) {
  if (storage.get('access_token')) end()
  const owner = storage.get('draftsOf')
  if (owner && owner !== map.vqappUserId) drafts.forget()
  storage.remove('draftsOf')
  sessions++
  const { frsUserId, lnqUserId, pmzUserId, xwUserId: kvrUserId, vqappUserId: vqUserId } = map
  storage.set('userid', { frsUserId, lnqUserId, pmzUserId, kvrUserId, vqUserId } satisfies UserIds)
  useUserStore().setToken(token)
}

function close() {
  sessions++
  listeners.forEach((listener) => listener())
  storage.remove('userid')
  own.forget()
  useUserStore().forgetUser()
}

/** What every end of a login does that the user asks for: logout, cancellation, switch of accounts. */
export function end() {
  close()
  drafts.forget()
}

/** A session that ends by itself, expired or refused: what the user has typed is there when they come back. */
export function expire() {
  const owner = userId('vq')
  close()
  storage.set('draftsOf', owner)
}

let telling = false
/** Says once why the session is over, which it is before the user reads it. */
async function tellEnd(text: string, go: () => unknown) {
  if (telling) return
  telling = true
  expire()
  await confirm({ text, cancelText: '', alone: true })
  telling = false
  go()
}
export const showExpired = () =>
  tellEnd('登录状态已失效，请重新登录', async () => (await navigateTo(LOGIN)) || reLaunch(LOGIN))
export const showKickedOut = (text: string) => tellEnd(text, () => reLaunch(LOGIN))

/** False, and told in the way that the page wants, when the entry needs an account and there is none. */
export function needLogin(refusal: 'page' | 'toast' = 'page'): boolean {
  if (!isGuest()) return true
  if (refusal === 'toast') toast('请先登录账号！')
  else void navigateTo(LOGIN)
  return false
}
