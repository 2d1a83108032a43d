import type { Hono } from 'hono'
import { area } from '../shared/area'
import { regionLists } from '../shared/region-lists'
import { weixinYinCang } from '../shared/switches'
import { agreements } from './agreements'
import { announce } from './announcements'
import { chat } from './chat'
import { categories } from './categories'
import { feeds } from './feeds'
import { introductions } from './intros'
import { joining } from './joining'
import { featuredMasters } from './masters'
import { member } from './member'
import { jobs } from './positions'
import { roles } from './roles'
import { wallet } from './wallet'

/** The services backend. */
export function vq(app: Hono) {
  const paths = area(app, 'vq', '/vaxi-api/vqapp/')
  paths.open('yincang/queryYinCang', () => ({ aiyincang: 1 }))
  paths.open('xieyi/searchXieYi', () => agreements)
  paths.open('member/searchServerinfo', () => ({ weixinYinCang }))
  regionLists(paths, ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
  for (const subject of [announce, categories, chat, feeds, featuredMasters, introductions, jobs, joining])
    subject(paths)
  for (const subject of [member, roles, wallet]) subject(paths)
}
