import type { Hono } from 'hono'
import { area } from '../shared/area'
import { weixinYinCang } from '../shared/switches'
import { agreements } from './agreements'
import { announce } from './announcements'
import { chat } from './chat'
import { member } from './member'

/** The services backend. */
export function vq(app: Hono) {
  const paths = area(app, 'vq', '/vaxi-api/vqapp/')
  paths.open('yincang/queryYinCang', () => ({ aiyincang: 1 }))
  paths.open('xieyi/searchXieYi', () => agreements)
  paths.open('member/searchServerinfo', () => ({ weixinYinCang }))
  for (const subject of [announce, member, chat]) subject(paths)
}
