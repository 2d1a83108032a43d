import type { Hono } from 'hono'
import { area } from '../shared/area'
import { account } from './account'
import { login } from './login'
import { shell } from './shell'

/** The account backend: one account for all mini-apps. */
export function vj(app: Hono) {
  const paths = area(app, 'vj', '/vaxi-api/vj/')
  login(paths)
  account(paths)
  shell(paths)
}
