import { mkdirSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { Hono } from 'hono'
import { frs } from './frs'
import { kvr } from './kvr'
import { lnq } from './lnq'
import { phone } from './phone'
import { pmz } from './pmz'
import './seed'
import { Refusal } from './shared/area'
import { forgetJobs, waitForJobs } from './shared/later'
import { servePapers } from './shared/papers'
import { sow } from './shared/seeds'
import { connect } from './shared/sockets'
import { closeStore, openStore } from './shared/store'
import { openUploads, serveUploads } from './shared/uploads'
import { vj } from './vj'
import { vq } from './vq'

/** All backends over one database. They speak to the outside through requests and sockets only. */
export function createBackend(file: string) {
  const folder = file === ':memory:' ? join(tmpdir(), `novaru-${process.pid}`) : dirname(file)
  mkdirSync(folder, { recursive: true })
  openStore(file)
  openUploads(join(folder, 'uploads'))
  sow()
  waitForJobs()

  const app = new Hono()
  serveUploads(app)
  servePapers(app)
  for (const backend of [phone, vj, vq, kvr, pmz, lnq, frs]) backend(app)
  app.notFound((context) => context.json({ code: 404, msg: '暂未开放', message: '暂未开放' }, 404))
  app.onError((error, context) => {
    if (error instanceof Refusal) return context.json({ code: 400, msg: error.message, message: error.message }, 400)
    console.error(error)
    return context.json({ code: 500, msg: '服务繁忙，请稍后再试', message: '服务繁忙，请稍后再试' }, 500)
  })
  return {
    fetch: (request: Request) => app.fetch(request),
    connect,
    close() {
      forgetJobs()
      closeStore()
    },
  }
}
export type Backend = ReturnType<typeof createBackend>
