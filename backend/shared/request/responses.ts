import type { Area } from 'records/mini-apps'
import { Refusal } from './refusal'

interface ResponseFormat {
  successCode: number | string
  /** Tells the app that the user has to log in. */
  loginCode: number | string
  /** 500 by default. */
  refusalCode?: number
  messageFields: ('msg' | 'message')[]
}
const businessFormat: ResponseFormat = { successCode: 0, loginCode: 401, messageFields: ['msg'] }
const formats: Record<Area, ResponseFormat> = {
  // Some pages read `msg`, others `message`.
  vj: { successCode: 200, loginCode: 401, messageFields: ['msg', 'message'] },
  vq: { successCode: 0, loginCode: '401', messageFields: ['msg'] },
  frs: businessFormat,
  dvq: businessFormat,
  zvra: businessFormat,
  // Pages read 500 as "nothing exists yet".
  kvr: { successCode: 200, loginCode: 401, refusalCode: 400, messageFields: ['msg'] },
  lnq: { successCode: 200, loginCode: 401, messageFields: ['message'] },
  pmz: { successCode: '200', loginCode: '20004', messageFields: ['message'] },
}

/** A response with its own message, or with a `map` in addition to the data. */
export class Reply<Data = null, More = undefined> {
  constructor(
    readonly text: string,
    readonly data?: Data,
    readonly map?: More,
    readonly code?: number,
  ) {}
}

/** A response without code and message. */
export class BareResponse<Data> {
  constructor(readonly data: Data) {}
}

/** Returns functions that build response bodies in the format of a mini-app. */
export function responsesOf(area: Area) {
  const { successCode, loginCode, refusalCode = 500, messageFields } = formats[area]
  const body = (code: number | string, message: string, data?: unknown, map?: unknown) => {
    return { code, ...Object.fromEntries(messageFields.map((field) => [field, message])), data, map }
  }
  return {
    success(result: unknown) {
      if (result instanceof BareResponse) return result.data
      if (result instanceof Reply) return body(result.code ?? successCode, result.text, result.data, result.map)
      return body(successCode, '操作成功', result ?? null)
    },
    refusal: ({ code = refusalCode, message, map }: Refusal) => body(code, message, undefined, map),
    loginRequired: () => new Refusal('请先登录', loginCode),
  }
}
