/*
 * Keeps the session's access token usable, on demand when a caller reports it as expired, and
 * ahead of time by a timer. Either way, a refresh request trades the stored refresh token for new
 * ones, and saving the answer sets the next timer. The end of a session stops the timer and drops
 * the shared refresh.
 */
import { userStorage } from '@/common/user-storage'
import { onSessionEnd, thisSession } from '@/common/session'
import { request } from '@/platform/network'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { BASE_URL } from './base-url'

interface Tokens {
  accessToken?: string
  refreshToken?: string
  /** In seconds. */
  accessTokenExpiresIn?: number
}

let pendingRefresh: Promise<string> | undefined
let refreshTimer: ReturnType<typeof setTimeout> | undefined
onSessionEnd(() => {
  clearTimeout(refreshTimer)
  pendingRefresh = undefined
})

/** Returns a new token for an expired one, or `undefined` if it can't be renewed. */
export async function renewToken(expiredToken: string): Promise<string | undefined> {
  const currentToken = storage.get('access_token')
  // If the token was already renewed since the caller read its own, the stored one differs, and no
  // request is needed.
  if (currentToken && currentToken !== expiredToken) return currentToken
  if (!storage.get('refreshToken')) return undefined
  const isCurrent = thisSession()
  // Callers that arrive during a refresh share its request. The check keeps a refresh from an
  // ended session from clearing the promise of the next one.
  pendingRefresh ??= doRefreshToken().finally(() => isCurrent() && (pendingRefresh = undefined))
  return pendingRefresh.catch(() => undefined)
}

export async function doRefreshToken(): Promise<string> {
  const refreshToken = storage.get('refreshToken')
  if (!refreshToken) throw new Error('无refreshToken')
  const isCurrent = thisSession()
  const { statusCode, data: body } = await request<{ code: number; data?: Tokens; message?: string }>({
    url: BASE_URL.lnq + '/sys/refreshToken',
    method: 'POST',
    header: { 'Content-Type': 'application/json;charset=UTF-8', refreshToken },
  })
  // The session has ended in the meantime.
  if (!isCurrent()) throw new Error('登录状态失效')
  if (statusCode !== 200) throw new Error(`刷新token失败(HTTP ${statusCode})`)
  if (typeof body !== 'object') throw new Error('刷新token响应解析失败')
  const { code, data, message } = body
  if (code !== 200 || !data) throw new Error(message || '刷新token失败')
  if (!data.accessToken) throw new Error('刷新token返回数据异常：缺少accessToken')
  saveTokenAndSetupTimer(data)
  return data.accessToken
}

export function saveTokenAndSetupTimer({ accessToken, refreshToken, accessTokenExpiresIn }: Tokens) {
  if (accessToken) useUserStore().setToken(accessToken)
  if (refreshToken) userStorage.set('refreshToken', refreshToken)
  // Without a lifetime, the stored expiry and a running timer stay as they are.
  if (!accessTokenExpiresIn) return
  userStorage.set('tokenExpireTime', Date.now() + 1000 * accessTokenExpiresIn)
  startRefreshTimer(accessTokenExpiresIn)
}

function startRefreshTimer(seconds: number) {
  clearTimeout(refreshTimer)
  // Renews 10 seconds early, but waits at least 5 seconds: 3600 gives 3590 seconds, and 12 gives 5
  // instead of 2.
  if (seconds > 0)
    refreshTimer = setTimeout(() => void doRefreshToken().catch(() => undefined), Math.max(1000 * (seconds - 10), 5000))
}

/** After a restart of the app, renews the token or sets the timer for that. */
export function initTokenRefreshTimer() {
  if (!storage.get('access_token') || !storage.get('refreshToken')) return
  const expiry = storage.get('tokenExpireTime')
  // An unknown expiry counts as 60 seconds, so the timer fires after 50. A past one is negative
  // and leads to an immediate refresh.
  const left = expiry ? Math.floor((expiry - Date.now()) / 1000) : 60
  if (left > 10) startRefreshTimer(left)
  else void doRefreshToken().catch(() => undefined)
}
