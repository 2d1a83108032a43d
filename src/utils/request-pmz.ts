import type { Answer, Ask, At, Children, Method } from 'contract'
import { markTold, reasonOf, tellFailure } from '@/common/answers'
import { expire, thisSession } from '@/common/session'
import { hideLoading, toast } from '@/platform/dialogs'
import { navigateTo, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import type { Address } from './api-pmz'
import { exchange, type Body, type Numbers } from './client'

const LOGIN = '/pages/login/login'
const SESSION_OVER = ['20004', '20005', '20003']
const FROZEN = '21005'
const SILENT = '00001'
/** Code for guests on the paths about bank cards, with another HTTP status. */
const GUEST = 40001

function headers(token: string) {
  const own = storage.get('storage_key')
  return { 'content-type': 'application/json', token, ...(own && own.token && { Authorization: own.token }) }
}

declare module '@/platform/storage' {
  interface Stored {
    /** Session of the children's backend only. */
    storage_key: { token?: string }
  }
}

/**
 * The children's backend. Only a success resolves; a refusal has been told to the user already when it rejects,
 * unless nobody asked for it (`quiet`), and the end of a session has led to the login page.
 */
export async function request<Url extends string, M extends Method = 'GET'>(
  url: Address<Url>,
  data: Ask<At<Children, M, Url>>,
  method = 'GET' as M,
  { quiet = false, ...numbers }: { quiet?: boolean } & Numbers = {},
): Promise<Body<Answer<At<Children, M, Url>>>> {
  const isCurrent = thisSession()
  const leaveSession = (go: () => void) => {
    // Of several calls that learn of the end, one leads to the login page.
    if (!isCurrent()) return
    expire()
    storage.remove('storage_key')
    setTimeout(go, 1000)
  }
  const { statusCode, body } = await exchange<Answer<At<Children, M, Url>>>(
    { url, data, method, ...numbers },
    headers,
  ).catch((failure) => {
    hideLoading()
    throw failure
  })
  const refusal = { statusCode, data: body, message: reasonOf(body) }
  if (statusCode === 401 || (statusCode !== 200 && Number(body?.code) === GUEST)) {
    leaveSession(() => void navigateTo(LOGIN))
    throw markTold(refusal)
  }
  // Some refusals come with another status, and with their reason all the same.
  if (statusCode !== 200) throw refusal
  const { code } = body
  // Codes come as texts and as numbers, and an empty one means success too.
  const is = (known: string) => code === known || (typeof code === 'number' && code === Number(known))
  if (is('200') || code === '' || code === 0 || code === null) return body
  // Whoever reads it further on would take this text for a success, as it is elsewhere.
  if (code === '0') body.code = 500
  if (SESSION_OVER.some(is) || is(FROZEN)) {
    if (is(FROZEN) && isCurrent()) toast('账户已冻结')
    leaveSession(() => void reLaunch(LOGIN))
  } else if (!quiet && !is(SILENT) && isCurrent()) {
    tellFailure(body)
  }
  throw quiet ? body : markTold(body)
}
