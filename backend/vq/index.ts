import type { Hono } from 'hono'
import { area } from '../shared/area'
import { people } from '../shared/people'

/** The services backend. */
export function vq(app: Hono) {
  const { open, on } = area(app, 'vq', '/vaxi-api/vqapp/')
  open('yincang/queryYinCang', () => ({ aiyincang: 1 }))
  on(
    'member/updateYinTiShi',
    ({ me, data }) => void people.change(me.id, { message16: Number(data.message16) === 1 ? 1 : 0 }),
  )
}
