import { area, Refusal } from '../shared/request/area'
import { closeRequest, keyIn } from '../shared/request/idempotency'
import { asSideEffect } from '../shared/store'

const { on } = area('vj')

on('POST requests/close', ({ me, data }) => {
  const key = keyIn(String(data.key ?? ''))
  if (!key) throw new Refusal('请求有误，请重试')
  // This response must not be stored: it changes if the request arrives in between.
  return asSideEffect(() => closeRequest(key, me))
})
