import { area, Refusal } from '../shared/request/area'
import { closeRequest, keyIn } from '../shared/request/deeds'
import { byTheWay } from '../shared/store'

const { on } = area('vj')

on('POST requests/close', ({ me, data }) => {
  const key = keyIn(String(data.key ?? ''))
  if (!key) throw new Refusal('请求有误，请重试')
  // Not a change that could be stored: the response differs if the request arrives in between.
  return byTheWay(() => closeRequest(key, me))
})
