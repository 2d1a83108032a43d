import { Hono } from 'hono'
import { frs } from './frs'
import { kvr } from './kvr'
import { lnq } from './lnq'
import { phone } from './phone'
import { pmz } from './pmz'
import { seedPeople } from './seed/people'
import { people } from './shared/people'
import { connect } from './shared/sockets'
import { closeStore, openStore, together } from './shared/store'
import { vj } from './vj'
import { vq } from './vq'

/** All backends over one database. They speak to the outside through requests and sockets only. */
export function createBackend(file: string) {
  openStore(file)
  if (!people.count()) together(seedPeople)

  const app = new Hono()
  for (const backend of [phone, vj, vq, kvr, pmz, lnq, frs]) backend(app)
  app.notFound((context) => context.json({ code: 404, msg: '暂未开放', message: '暂未开放' }, 404))
  app.onError((error, context) => {
    console.error(error)
    return context.json({ code: 500, msg: '服务繁忙，请稍后再试', message: '服务繁忙，请稍后再试' }, 500)
  })
  return { fetch: (request: Request) => app.fetch(request), connect, close: closeStore }
}
export type Backend = ReturnType<typeof createBackend>
