import type { Client } from 'contract'
import { showExpired, thisSession } from '@/common/session'
import { hideLoading } from '@/platform/dialogs'
import { encodeQuery, request } from '@/platform/network'
import { storage } from '@/platform/storage'
import { changes } from './deeds'

type Details = Record<string, unknown> | null | undefined
/** What a backend answers. Which code means success, and whether the text stands in `msg` or `message`, is its own. */
export interface Body<T = unknown, More extends Details = Details> {
  code: number | string
  msg: string
  message: string
  data: T
  /** Some answers say more here. */
  map: More
}

interface Rules {
  root: string
  /** Whether the body of an answer counts as a success; without a judge the caller tests its code. */
  judge?: (body: Body) => boolean
}
interface Call {
  url: string
  method?: string
  data?: unknown
  /** Goes into the address, beside the data of a body. */
  query?: object
  /** Encoded as a form instead of JSON. */
  form?: true
  number?: string
}

/** A client of one backend: it knows the root, carries the token and settles every call. */
export function client<Paths>({ root, judge }: Rules) {
  const ask = async (call: Call) => {
    const { method = 'POST', data = {}, query, form, number } = call
    const url = root + call.url.replace(/^\//, '') + (query ? `?${encodeQuery(query)}` : '')
    const type = form ? 'application/x-www-form-urlencoded' : 'application/json'
    const token = storage.get<string>('access_token')
    const isCurrent = thisSession()
    const header = { 'content-type': type, token }
    const answer = await request<Body>({ url, method, data, header, number, changes: changes(url) }).finally(
      hideLoading,
    )
    // A login that a backend knows no longer is over everywhere, unless it can still be renewed.
    const isUnknown = token && Number(answer.data?.code) === 401 && !storage.get('refreshToken')
    if (isUnknown && isCurrent()) void showExpired()
    if (judge && !judge(answer.data)) throw answer.data
    return answer.data
  }
  return ask as unknown as Client<Paths>
}
