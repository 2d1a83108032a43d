import { showExpired, thisSession } from '@/common/session'
import { hideLoading } from '@/platform/dialogs'
import { request, type RequestOptions } from '@/platform/network'
import { storage } from '@/platform/storage'

type Details = Record<string, unknown> | undefined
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
  /** The backend reads JSON only, whatever the caller names. */
  onlyJson?: boolean
}
type Call = Pick<RequestOptions, 'url' | 'method' | 'data'> & { contentType?: string }

/** A client of one backend: it knows the root, carries the token and settles every call. */
export function client({ root, judge, onlyJson }: Rules) {
  return async <T = unknown, More extends Details = Details>(call: Call): Promise<Body<T, More>> => {
    const { method = 'POST', data = {}, contentType } = call
    const url = root + call.url.replace(/^\//, '')
    const type = (!onlyJson && contentType) || 'application/json'
    const token = storage.get<string>('access_token')
    const isCurrent = thisSession()
    const header = { 'content-type': type, token }
    const answer = await request<Body<T, More>>({ url, method, data, header }).finally(hideLoading)
    // A login that a backend knows no longer is over everywhere, unless it can still be renewed.
    const isUnknown = token && Number(answer.data?.code) === 401 && !storage.get('refreshToken')
    if (isUnknown && isCurrent()) void showExpired()
    if (judge && !judge(answer.data)) throw answer.data
    return answer.data
  }
}
