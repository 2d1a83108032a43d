import { expect, test } from 'vitest'
import { isNotFound, isRefusal, rowsOf } from './responses'

const kindOf = (msg: string) => {
  const failure = { code: 500, msg }
  return isNotFound(failure) ? 'none' : isRefusal(failure) ? 'refusal' : 'outage'
}

test.each([
  // These messages mean that there is no record, or that this user can't have one.
  ['none', ['', '暂无数据', '暂无数据，请稍后再试', '您还没有创建简历', '余额不足', '检测到账号异常']],
  ['none', ['该师傅业务繁忙，暂不接单', '当前支付渠道繁忙，请更换支付方式', '该服务已下架', '请求参数错误']],
  // These messages mean that the request wasn't processed, so the record may exist.
  ['refusal', ['操作频繁，请稍后再试', '访问过于频繁', '查询失败，请稍候再试']],
  // After these messages, the request may have been processed.
  [
    'outage',
    ['系统繁忙', '系统繁忙请稍后再试', '当前系统繁忙，请稍后再试', '提现失败，系统异常', '抱歉，服务器开小差了~'],
  ],
  ['outage', ['系统正在维护', '系统发生未知错误', '网络请求超时', '服务暂不可用', '服务器内部错误：NPE']],
  ['outage', ['java.lang.NullPointerException', 'Internal Server Error']],
])('the message of a response with code 500 means %s: %j', (kind, messages) => {
  expect(messages.filter((message) => kindOf(message) !== kind)).toEqual([])
})

test('a list that is refused for want of data is empty, and any other refusal is thrown', () => {
  const listOf = (msg: string) => rowsOf({ code: 500, data: null, msg } as Parameters<typeof rowsOf>[0])
  for (const msg of ['暂无数据', '没有更多数据了', '暂无记录，请稍后再试']) expect(listOf(msg)).toEqual({ rows: [] })
  for (const msg of ['', '没有数据权限', '您还没有申请入驻', '系统繁忙']) expect(() => listOf(msg)).toThrow()
})
