import type { Context, Hono } from 'hono'
import type { EndpointRequest, Handler } from './endpoint'

/** Routes by path and method: "/vaxi-api/vj/logout POST". Routes for all methods have only the path. */
const routes = new Map<string, (context: Context) => Promise<Response>>()

export function registerRoute(key: string, respond: (context: Context) => Promise<Response>) {
  if (routes.has(key)) throw new Error(`Two modules serve ${key}`)
  routes.set(key, respond)
}

/** Adds all routes to the server. Exact paths come before those with parameters, as the first match is used. */
export function serveRoutes(app: Hono) {
  const sortKey = (key: string) => key.replace(/:\w+/g, '~')
  for (const key of [...routes.keys()].sort((a, b) => (sortKey(a) < sortKey(b) ? -1 : 1))) {
    const [path, method] = key.split(' ')
    if (method) app.on(method, path, routes.get(key)!)
    else app.all(path, routes.get(key)!)
  }
}

/** Handlers by route, except those of uploads, for tests that call them directly. */
export const handlersForTests = new Map<string, Handler<EndpointRequest>>()

/** For tests: returns the first HTTP method of a path, or POST if it accepts all. */
export function methodOf(url: string) {
  const path = `/vaxi-api/${url}`
  const matches = (pattern: string) => new RegExp(`^${pattern.replace(/:\w+/g, '[^/]+')}$`).test(path)
  const all = [...routes.keys()].map((key) => key.split(' '))
  const [, method] = all.find(([pattern]) => pattern === path) ?? all.find(([pattern]) => matches(pattern)) ?? []
  return method ?? 'POST'
}
