import type { Backends } from 'contract'
import type { Context } from 'hono'
import { miniApps, type Area } from 'records/mini-apps'
import { drain, isForm, readData, refuseUnreadable, type Data } from './body'
import { clientOf, originOf } from './device'
import type { AddRoute, EndpointRequest, GuestRequest, Handler, ReadData } from './endpoint'
import { withHashes } from './hashes'
import { contentHash, storedResponse, storeResponse, validKey } from './idempotency'
import { addOpenFile, addPaper } from './papers'
import type { Person } from './people'
import { Refusal } from './refusal'
import { responsesOf } from './responses'
import { handlers, registerRoute } from './routes'
import { personByToken, setSessionCookie } from './sessions'
import { transaction } from '../store'
import { receiveFile, removeFile } from './uploads'

// Modules with endpoints import these from here, together with `area`.
export { idsIn, pageOf, pagination } from './lists'
export { BareResponse, Reply } from './responses'
export { requireOwn } from './validation'
export { Refusal, type Data }

interface RouteOptions {
  isPublic?: boolean
  /** How the body is read: as JSON by default. */
  body?: ReadData | 'form'
  /** Cleans up if the request fails after its data was read. */
  discard?(data: Data): void
}

/** Returns functions that add endpoints to a mini-app's backend. */
export function area<Name extends Area>(name: Name) {
  const { root } = miniApps[name]
  const responses = responsesOf(name)

  /** `path` can begin with the method: "PUT notices". Without one, the endpoint accepts all methods. */
  function addRoute(path: string, handler: Handler<GuestRequest>, { isPublic, body, discard }: RouteOptions) {
    const [url, method = ''] = path.split(' ').reverse()
    const routeKey = `${root}${url} ${method}`.trim()

    function readRequest(context: Context): Promise<Data> {
      // Refuse a form if the contract expects JSON, and JSON if it expects a form.
      if (method && method !== 'GET' && isForm(context) !== (body === 'form')) refuseUnreadable()
      return typeof body === 'function' ? body(context) : readData(context)
    }

    async function respond(context: Context): Promise<unknown> {
      const token = context.req.header('token') ?? ''
      const key = validKey(context.req.header('idempotency-key'))
      const client = clientOf(context)
      const sender = personByToken(token)
      const mayUse = isPublic || sender
      const data = mayUse ? await readRequest(context) : await drain(context)
      const content = mayUse && key ? contentHash(key, [routeKey, data]) : ''

      /** Runs `work` in a transaction and stores the response. For a retry, returns the stored one instead. */
      const runOnce = (work: (me?: Person) => unknown): unknown =>
        transaction(() => {
          // Look the user up again: the session may have ended since the request arrived.
          const me = personByToken(token)
          const request = { key, content, token, me }
          const stored = storedResponse(request)
          if (stored) return stored.body
          if (!me && !isPublic) throw responses.loginRequired()
          const result = work(me)
          if (result instanceof Promise) return result.then(finishSlowWork)
          const response = responses.success(result)
          storeResponse(request, response)
          return response
        })
      /** Slow work may end with a function that writes data. Run it in a second transaction. */
      const finishSlowWork = (result: unknown) =>
        typeof result === 'function' ? runOnce(() => result()) : responses.success(result)

      try {
        return await withHashes(sender?.id ?? client.ipAddress, () =>
          runOnce((me) => {
            if (me) setSessionCookie(token, context)
            return handler({ ...client, data, me, token, context })
          }),
        )
      } catch (error) {
        discard?.(data)
        throw error
      }
    }

    if (typeof body !== 'function') handlers.set(routeKey, handler as Handler<EndpointRequest>)
    registerRoute(routeKey, async (context) => {
      try {
        return context.json(await respond(context))
      } catch (error) {
        if (!(error instanceof Refusal)) throw error
        context.status(error.status)
        return context.json(responses.refusal(error))
      }
    })
  }

  const publicRoute = (path: string, handler: Handler<GuestRequest>, body?: ReadData | 'form') =>
    addRoute(path, handler, { isPublic: true, body })
  const route = (path: string, handler: Handler<EndpointRequest>, body?: ReadData | 'form') =>
    addRoute(path, handler as Handler<GuestRequest>, { body })
  return {
    name,
    /** Adds an endpoint for users who are logged in. The handler returns the `data` of the response. */
    route: route as AddRoute<Backends[Name], EndpointRequest>,
    /** Adds an endpoint that guests can use, too. For them, `me` is undefined. */
    publicRoute: publicRoute as AddRoute<Backends[Name], GuestRequest>,
    /** Adds an upload of the file in the field "file". `dataFor` converts its URL to the `data` of the response. */
    upload(path: string, dataFor: (url: string) => unknown = (url) => url) {
      const handler: Handler<GuestRequest> = ({ data: { url, isPaper }, me, context }) => {
        if (isPaper) addPaper(url, me!)
        else addOpenFile(url, me!)
        return dataFor(new URL(url, originOf(context)).href)
      }
      addRoute(path, handler, {
        body({ req }) {
          const { id: sender } = personByToken(req.header('token'))!
          return receiveFile(req.raw, () => ({ sender }))
        },
        discard: ({ url }) => void (url && removeFile(url)),
      })
    },
  }
}
export type AreaApi = ReturnType<typeof area>
