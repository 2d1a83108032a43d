import { area, Refusal } from '../shared/request/area'
import { closeRequest, validKey } from '../shared/request/idempotency'
import { asSideEffect } from '../shared/store'

const { route } = area('vj')

route('POST requests/close', ({ me, data }) => {
  const key = validKey(String(data.key ?? ''))
  if (!key) throw new Refusal('请求有误，请重试')
  // Don't store this response, so that a repeated request gets the current state.
  return asSideEffect(() => closeRequest(key, me))
})
