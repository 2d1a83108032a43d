import { area, Refusal } from '../shared/request/area'
import { closeRequest, keyIn } from '../shared/request/idempotency'
import { byTheWay } from '../shared/store'

const { on } = area('vj')

on('POST requests/close', ({ me, data }) => {
  const key = keyIn(String(data.key ?? ''))
  if (!key) throw new Refusal('请求有误，请重试')
  // Nothing that has to be stored: the answer changes if the request arrives in between.
  return byTheWay(() => closeRequest(key, me))
})
