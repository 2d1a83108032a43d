import type { ReceivedData, ResponseData } from 'contract'
import type { Context } from 'hono'
import type { Data } from './body'
import type { Client } from './device'
import type { Person } from './people'
import type { BareResponse, Reply } from './responses'

export interface EndpointRequest extends Client {
  /** Query and body. If the body is a string or a number, it is in `text`; if it is an array, in `list`. */
  data: Data
  me: Person
  token: string
  context: Context
}
export type GuestRequest = Omit<EndpointRequest, 'me'> & { me?: Person }
export type Handler<Request> = (request: Request) => unknown

/** What a handler has to return, according to the contract. */
type HandlerResult<Endpoint> = Endpoint extends { bare: infer Data }
  ? BareResponse<Data>
  : Endpoint extends { map: infer Map }
    ? Reply<ResponseData<Endpoint>, Map>
    : ResponseData<Endpoint> | Reply<ResponseData<Endpoint>> | (null extends ResponseData<Endpoint> ? void : never)
/** Handlers can return a promise for slow work. If it resolves with a function, that function can write data. */
type MaybePromise<T> = T | Promise<T | (() => T)>

/** Adds an endpoint. Its path, the fields in `data` and the result are checked against the contract. */
export interface AddRoute<Endpoints, Request> {
  <Path extends keyof Endpoints & string>(
    path: Path,
    handler: (
      request: Omit<Request, 'data'> & { data: ReceivedData<Endpoints[Path]> },
    ) => MaybePromise<HandlerResult<Endpoints[Path]>>,
    ...body: Endpoints[Path] extends { form: true } ? ['form'] : []
  ): void
  /** For paths that are built at runtime, which the contract can't check. */
  <Path extends string>(path: string extends Path ? Path : never, handler: Handler<Request>): void
}
