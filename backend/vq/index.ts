import type { Hono } from 'hono'
import { area } from '../shared/area'
import { people } from '../shared/people'
import { weixinYinCang } from '../shared/switches'
import { announce } from './announcements'
import { chat } from './chat'

/** The services backend. */
export function vq(app: Hono) {
  const paths = area(app, 'vq', '/vaxi-api/vqapp/')
  const { open, on } = paths
  open('yincang/queryYinCang', () => ({ aiyincang: 1 }))
  open('member/searchServerinfo', () => ({ weixinYinCang }))
  on(
    'member/updateYinTiShi',
    ({ me, data }) => void people.change(me.id, { message16: Number(data.message16) === 1 ? 1 : 0 }),
  )
  announce(paths)
  chat(paths)
}
