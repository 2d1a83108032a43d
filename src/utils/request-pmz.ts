import type { ResponseData, RequestData, EndpointOf, Children, Method } from 'contract'
import { errorMessage, markReported, toastError } from '@/common/responses'
import { expireSession, thisSession } from '@/common/session'
import { hideLoading, toast } from '@/platform/dialogs'
import { navigateTo, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import type { Address } from './api-pmz'
import { sendRequest, type Body, type RequestKeys } from './client'

const LOGIN = '/pages/login/login'
const SESSION_EXPIRED_CODES = ['20004', '20005', '20003']
const FROZEN = '21005'
const SILENT = '00001'
const GUEST_CODE = 40001

function headers(token: string) {
  const childrensSession = storage.get('storage_key')
  return {
    'content-type': 'application/json',
    token,
    ...(childrensSession && childrensSession.token && { Authorization: childrensSession.token }),
  }
}

declare module '@/platform/storage' {
  interface Stored {
    /** The session with the children's backend. */
    storage_key: { token?: string }
  }
}

/** Sends a request to the children's backend. Rejects if it fails, and shows most refusals unless `quiet` is set. */
export async function request<Url extends string, M extends Method = 'GET'>(
  url: Address<Url>,
  data: RequestData<EndpointOf<Children, M, Url>>,
  method = 'GET' as M,
  { quiet = false, ...keys }: { quiet?: boolean } & RequestKeys = {},
): Promise<Body<ResponseData<EndpointOf<Children, M, Url>>>> {
  const isCurrent = thisSession()
  const endSessionOnce = (go: () => void) => {
    // If several requests fail, only the first one opens the login page.
    if (!isCurrent()) return
    expireSession()
    storage.remove('storage_key')
    setTimeout(go, 1000)
  }
  const { statusCode, body } = await sendRequest<ResponseData<EndpointOf<Children, M, Url>>>(
    { url, data, method, ...keys },
    headers,
  ).catch((error) => {
    hideLoading()
    throw error
  })
  const refusal = { statusCode, data: body, message: errorMessage(body) }
  if (statusCode === 401 || (statusCode !== 200 && Number(body?.code) === GUEST_CODE)) {
    endSessionOnce(() => void navigateTo(LOGIN))
    throw markReported(refusal)
  }
  if (statusCode !== 200) throw refusal
  const { code } = body
  // Codes can be strings or numbers.
  const hasCode = (known: string) => code === known || (typeof code === 'number' && code === Number(known))
  if (hasCode('200') || code === '' || code === 0 || code === null) return body
  // In this backend, the string "0" is an error, but `succeeded` would take it for a success.
  if (code === '0') body.code = 500
  if (SESSION_EXPIRED_CODES.some(hasCode) || hasCode(FROZEN)) {
    if (hasCode(FROZEN) && isCurrent()) toast('账户已冻结')
    endSessionOnce(() => void reLaunch(LOGIN))
  } else if (!quiet && !hasCode(SILENT) && isCurrent()) {
    toastError(body)
  }
  throw quiet ? body : markReported(body)
}
