/*
 * Puts the server together. Loading this module imports the modules in the folders below it, which
 * register their endpoints and tables, and hashes their source into a version for the store and
 * the seeds. `createBackend` then opens the uploads and the store, starts the jobs and adds the
 * handlers to a Hono app.
 */
import { createHash } from 'node:crypto'
import { mkdirSync, readdirSync, readFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { phone } from './phone'
import { Refusal } from './shared/request/refusal'
import { serveRoutes } from './shared/request/routes'
import { startJobs, stopJobs } from './shared/time/jobs'
import { serveVideoStorage } from './shared/request/video-storage'
import { servePapers } from './shared/request/papers'
import { updateSeeds } from './shared/store/seeds'
import { connect, stopLists } from './shared/request/sockets'
import { closeStore, openStore } from './shared/store'
import { openUploads, serveUploads } from './shared/request/uploads'

const folder = import.meta.dirname
const hash = createHash('sha256')
// Load the modules in the folders of the backends, so that they can register their endpoints and tables.
for (const path of readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort()) {
  // Skips tests and the files directly in this folder, such as this module itself. Sorting the
  // paths keeps the hash and the order of the imports the same on every start.
  if (dirname(path) === '.' || !/(?<!\.test)\.ts$/.test(path)) continue
  hash.update(readFileSync(join(folder, path)))
  await import(pathToFileURL(join(folder, path)).href)
}
const codeVersion = hash.digest('hex')

/** Creates all backends with a shared database. `fetch` handles requests, `connect` opens websockets. */
export function createBackend(file: string) {
  const folder = file === ':memory:' ? join(tmpdir(), `novaru-${process.pid}`) : dirname(file)
  mkdirSync(folder, { recursive: true })
  openUploads(join(folder, 'uploads'))
  // Seven hex digits are 28 bits, so the number is at most 268,435,455 and fits into a signed
  // 32-bit integer.
  openStore(file, parseInt(codeVersion.slice(0, 7), 16), () => updateSeeds(codeVersion))
  startJobs()

  const app = new Hono()
  serveUploads(app)
  serveVideoStorage(app)
  servePapers(app)
  phone(app)
  // Has to come before the routes, as Hono applies middleware only to handlers added after it.
  app.use('/vaxi-api/lnqapi/region/*', compress())
  serveRoutes(app)
  app.notFound((context) => context.json({ code: 404, msg: '暂未开放', message: '暂未开放' }, 404))
  app.onError((error, context) => {
    if (error instanceof Refusal) return context.json({ code: 400, msg: error.message, message: error.message }, 400)
    console.error(error)
    return context.json({ code: 500, msg: '服务繁忙，请稍后再试', message: '服务繁忙，请稍后再试' }, 500)
  })
  return {
    fetch: (request: Request, env?: object) => app.fetch(request, env),
    connect,
    close() {
      // Jobs and list updates stop first, since a late timer would otherwise find the store
      // closed.
      stopJobs()
      stopLists()
      closeStore()
    },
  }
}
export type Backend = ReturnType<typeof createBackend>
