import type { Hono } from 'hono'
import { area } from '../shared/area'
import { assistant } from './assistant'
import { conversations } from './conversations'
import { login } from './login'
import { money } from './money'
import { passwords } from './passwords'
import { payout } from './payout'
import { profile } from './profile'
import { realName } from './real-name'
import { relay } from './relay'
import { search } from './search'
import { shell } from './shell'

/** The account backend: one account for all mini-apps, and the host's own pages. */
export function vj(app: Hono) {
  const paths = area(app, 'vj', '/vaxi-api/vj/')
  paths.upload('api/image/imageUploadUrl')
  for (const subject of [login, passwords, profile, realName, payout, money]) subject(paths)
  for (const subject of [shell, conversations, relay, search, assistant]) subject(paths)
}
