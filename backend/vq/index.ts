/*
 * Puts the services backend together on the given app. `vq` creates one `paths` object for the
 * area and its prefix, answers a few fixed requests itself and passes the same object to each
 * subject in turn. A subject that is imported but not in one of the loops is never called, so a
 * new one must be added there too.
 */
import type { Hono } from 'hono'
import { area } from '../shared/area'
import { cityLists } from '../shared/city-lists'
import { regionLists } from '../shared/region-lists'
import { weixinYinCang } from '../shared/switches'
import { agreements } from './agreements'
import { announce } from './announcements'
import { sharing } from './articles'
import { writingAssistant } from './assistant'
import { careerCircle } from './career-circle'
import { chat } from './chat'
import { categories } from './categories'
import { companyDetails } from './companies'
import { feedback } from './feedback'
import { feeds } from './feeds'
import { introductions } from './intros'
import { jobs } from './jobs'
import { joining } from './joining'
import { featuredMasters } from './masters'
import { member } from './member'
import { commonPhrases } from './phrases'
import { recruiting } from './recruiting'
import { reports } from './reports'
import { roles } from './roles'
import { systemNotices } from './system-notices'
import { wallet } from './wallet'

/** The services backend. */
export function vq(app: Hono) {
  const paths = area(app, 'vq', '/vaxi-api/vqapp/')
  paths.open('yincang/queryYinCang', () => ({ aiyincang: 1 }))
  paths.open('xieyi/searchXieYi', () => agreements)
  // The object is built when a request arrives, not when the route is registered.
  paths.open('member/searchServerinfo', () => ({ weixinYinCang }))
  cityLists(paths, 'id')
  regionLists(paths, ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
  // The subjects run in list order while the app is being set up, before `vq` returns.
  for (const subject of [announce, categories, chat, feeds, featuredMasters, introductions, jobs, joining])
    subject(paths)
  for (const subject of [companyDetails, member, recruiting, roles, wallet]) subject(paths)
  for (const subject of [sharing, writingAssistant]) subject(paths)
  for (const subject of [careerCircle, commonPhrases, feedback, reports, systemNotices]) subject(paths)
}
