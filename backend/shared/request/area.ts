import type { Backends } from 'contract'
import type { Context } from 'hono'
import { miniApps, type Area } from 'records/mini-apps'
import { drain, isForm, readData, refuseUnreadable, type Data } from './body'
import { clientOf, originOf } from './device'
import type { AddRoute, EndpointRequest, GuestRequest, Handler } from './endpoint'
import { withPasswordHashes } from './hashes'
import { contentHash, storedResponse, storeResponse, validKey } from './idempotency'
import { addOpenFile, addPaper } from './papers'
import type { Person } from './people'
import { Refusal } from './refusal'
import { responsesOf } from './responses'
import { handlersForTests, registerRoute } from './routes'
import { ensureSessionCookie, personByToken } from './sessions'
import { transaction } from '../store'
import { filePathOf, receiveFile, removeFile } from './uploads'

export { idsIn, pageOf, pagination } from './lists'
export { BareResponse, Reply } from './responses'
export { requireOwn } from './validation'
export { Refusal, type Data }

interface RouteOptions {
  isPublic?: boolean
  /** By default, the body is JSON. */
  body?: 'form'
  /** Reads the body of an upload. */
  receive?(context: Context, sender: Person): Promise<Data>
  /** Deletes the upload if the request fails later. */
  discard?(data: Data): void
}

/** Returns functions that add endpoints to a mini-app's backend. */
export function area<Name extends Area>(name: Name) {
  const { root } = miniApps[name]
  const responses = responsesOf(name)

  /** `path` can begin with the method: "PUT notices". Without one, the endpoint accepts all methods. */
  function addRoute(path: string, handler: Handler<GuestRequest>, { isPublic, body, receive, discard }: RouteOptions) {
    const [url, method = ''] = path.split(' ').reverse()
    const routeKey = `${root}${url} ${method}`.trim()

    function readRequest(context: Context, sender?: Person): Promise<Data> {
      // Refuse a form if the contract expects JSON, and JSON if it expects a form.
      if (method && method !== 'GET' && isForm(context) !== (body === 'form')) refuseUnreadable()
      return receive && sender ? receive(context, sender) : readData(context)
    }

    async function respond(context: Context): Promise<unknown> {
      const token = context.req.header('token') ?? ''
      const key = validKey(context.req.header('idempotency-key'))
      const client = clientOf(context)
      const sender = personByToken(token)
      const mayUse = isPublic || sender
      const data = mayUse ? await readRequest(context, sender) : await drain(context)
      const content = mayUse && key ? contentHash(key, [routeKey, data]) : ''

      /** Runs `work` in a transaction. If the response to this request is already stored, returns it instead. */
      const runOnce = (work: (me?: Person) => unknown) =>
        transaction(() => {
          // Look the user up again: the session may have ended since the request arrived.
          const me = personByToken(token)
          const request = { key, content, token, me }
          // Checked before the login, as a repeated logout has no session any more.
          const stored = storedResponse(request)
          if (stored) return { response: stored.body }
          if (!me && !isPublic) throw responses.loginRequired()
          const result = work(me)
          // Slow work continues outside the transaction.
          if (result instanceof Promise) return { slowWork: result }
          const response = responses.success(result)
          storeResponse(request, response)
          return { response }
        })

      try {
        // If the handler needs a password hash, it is undone, and runs again when the hash has been computed.
        const { response, slowWork } = await withPasswordHashes(sender?.id ?? client.ipAddress, () =>
          runOnce((me) => {
            // Browsers open private files and sockets with this cookie, as they can't add the token header there.
            if (me) ensureSessionCookie(token, context)
            return handler({ ...client, data, me, token, context })
          }),
        )
        if (!slowWork) return response
        const result = await slowWork
        // If the result is a function, it writes data, which needs another transaction.
        return typeof result === 'function' ? runOnce(() => result()).response : responses.success(result)
      } catch (error) {
        discard?.(data)
        throw error
      }
    }

    if (!receive) handlersForTests.set(routeKey, handler as Handler<EndpointRequest>)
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

  const publicRoute = (path: string, handler: Handler<GuestRequest>, body?: 'form') =>
    addRoute(path, handler, { isPublic: true, body })
  const route = (path: string, handler: Handler<EndpointRequest>, body?: 'form') =>
    addRoute(path, handler as Handler<GuestRequest>, { body })
  return {
    name,
    /** Adds an endpoint for users who are logged in. The handler can simply return the `data` of the response. */
    route: route as AddRoute<Backends[Name], EndpointRequest>,
    /** Adds an endpoint that guests can use, too. For them, `me` is undefined. */
    publicRoute: publicRoute as AddRoute<Backends[Name], GuestRequest>,
    /**
     * Adds an endpoint for uploads. `dataFor` converts the URL of the file and the fields of the form to the `data` of the
     * response.
     */
    upload(path: string, dataFor: (url: string, fields: Record<string, string>) => unknown = (url) => url) {
      const handler: Handler<EndpointRequest> = ({ data: { url, isPaper, fields }, me, context }) => {
        // Papers are private documents, such as identity cards.
        if (isPaper) addPaper(url, me)
        else addOpenFile(url, me)
        return dataFor(new URL(url, originOf(context)).href, fields)
      }
      addRoute(path, handler as Handler<GuestRequest>, {
        receive: ({ req }, { id: sender }) => receiveFile(req.raw, () => ({ sender })),
        discard: ({ url }) => void (url && removeFile(url)),
      })
    },
    /** Adds an endpoint for a recording, which is deleted afterwards. */
    recording(path: string, responseTo: (file: string) => Promise<unknown>) {
      const handler: Handler<EndpointRequest> = ({ data: { url } }) =>
        responseTo(filePathOf(url)).finally(() => removeFile(url))
      addRoute(path, handler as Handler<GuestRequest>, {
        receive: ({ req }, { id: sender }) => receiveFile(req.raw, () => ({ sender }), { takes: 'sound' }),
        discard: ({ url }) => void (url && removeFile(url)),
      })
    },
  }
}
export type AreaApi = ReturnType<typeof area>
