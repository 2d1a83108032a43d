import type { Hono } from 'hono'
import { area } from '../shared/area'
import { account } from './account'
import { assistant } from './assistant'
import { conversations } from './conversations'
import { login } from './login'
import { realName } from './real-name'
import { search } from './search'
import { shell } from './shell'

/** The account backend: one account for all mini-apps. */
export function vj(app: Hono) {
  const paths = area(app, 'vj', '/vaxi-api/vj/')
  login(paths)
  account(paths)
  shell(paths)
  conversations(paths)
  assistant(paths)
  search(paths)
  realName(paths)
  paths.upload('api/image/imageUploadUrl')
}
