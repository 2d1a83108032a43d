/** Endpoints of the account backend. Paths have no leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Account {}

/** Endpoints of the backend for business, education (`dvq/…`) and medicine (`zvra/…`). Paths have no leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Business {}

/** Endpoints of the children's backend. Paths have a leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Children {}

/** Endpoints of the dating backend. Paths have a leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Dating {}

/** Endpoints of the family roots backend. Paths have no leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface FamilyRoots {}

/** Endpoints of the services backend. Paths have no leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Services {}

/** Keys in the phone's storage, with the types of their values. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Stored {}

/**
 * Frames of the chat websockets, by mini-app:
 *
 * - `sent`: a message or an answer to an offer, as the app sends it
 * - `message`: a message, as the backend sends it to both users
 * - `notice`: anything else from the backend, such as a refusal
 * - `row`: a conversation in a list
 *
 * Each websocket starts with a list of the newest messages or rows, then sends updates. To load more, the app sends
 * `{ older: n }`, where `n` is the number of loaded ones, and gets a list in the field `older`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by other modules
export interface Chats {}

/**
 * Definition of an endpoint, such as:
 *
 *     'POST skills/save': { request: Skill; response: { id: Id } }
 *     'GET skills/:id': { response: Skill }
 *
 * - `request`: the body or, for GET, the query parameters
 * - `query`: query parameters for the other methods
 * - `response`: the `data` of a successful response, `null` if there is none
 * - `map`: further data, which some responses have in a field with this name
 * - `bare`: the whole response, for endpoints that return no `code` and message
 * - `form`: the body is form-encoded instead of JSON
 * - `upload`: the body contains a file. The fields `takes` (the expected `FileKind`) and `paper` ("1" if the file is
 *   private) may come before it.
 */
export interface Endpoint {
  request?: unknown
  query?: object
  response?: unknown
  map?: object | null
  bare?: unknown
  form?: true
  upload?: true
}
export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

/** Accepts any string in place of parameters such as `:id`. */
type AnyParameters<Url extends string> = Url extends `${infer Before}:${infer Part}`
  ? `${Before}${string}${Part extends `${string}/${infer After}` ? `/${AnyParameters<After>}` : ''}`
  : Url
export type UrlOf<Paths, M extends string> = {
  [Key in keyof Paths]: Key extends `${M} ${infer Url}`
    ? Paths[Key] extends { upload: true }
      ? never
      : AnyParameters<Url>
    : never
}[keyof Paths] &
  string
/** Whether a URL matches a pattern. Parameters don't match slashes: `comments/reply/1` isn't `comments/:id`. */
type Matches<Url extends string, Pattern extends string> = Url extends Pattern
  ? Url extends `${Pattern}/${string}`
    ? false
    : true
  : false
/** The definition of the endpoint with this URL. Exact paths take precedence over those with parameters. */
export type EndpointOf<Paths, M extends string, Url extends string> = `${M} ${Url}` extends keyof Paths
  ? Paths[`${M} ${Url}`]
  : {
      [Key in keyof Paths]: Key extends `${M} ${infer Pattern}`
        ? true extends Matches<Url, AnyParameters<Pattern>>
          ? Paths[Key]
          : never
        : never
    }[keyof Paths]

export type RequestData<Endpoint> = Endpoint extends { request: infer Data } ? Data : Record<string, never>
export type ResponseData<Endpoint> = Endpoint extends { response: infer Data }
  ? Data
  : Endpoint extends { bare: infer Data }
    ? Data
    : null
/** Whether requests can omit `data`: the endpoint expects none, or all fields are optional. */
export type HasOptionalData<Endpoint> = Endpoint extends { request: infer Data }
  ? object extends Data
    ? true
    : false
  : true
type Data<Endpoint> =
  HasOptionalData<Endpoint> extends true ? { data?: RequestData<Endpoint> } : { data: RequestData<Endpoint> }
type Query<Endpoint> = Endpoint extends { query: infer Data } ? { query: Data } : { query?: never }
type Form<Endpoint> = Endpoint extends { form: true } ? { form: true } : { form?: never }
/** The parts of a request that depend on its endpoint. */
export type RequestOptions<Endpoint> = Data<Endpoint> & Query<Endpoint> & Form<Endpoint>

/** Response body. `Text` is the name of the field with messages for the user. */
export type ResponseBody<Endpoint, Text extends string> = Endpoint extends { bare: infer Data }
  ? Data
  : {
      code: number | string
      data: ResponseData<Endpoint>
      map: Endpoint extends { map: infer More } ? More : undefined
    } & Record<Text, string>

/**
 * Function that sends requests to a backend. Infers the types of data and response from path and method. `timeout` is
 * in ms.
 */
export type Client<Paths, Text extends string = 'msg' | 'message'> = <
  const Url extends UrlOf<Paths, M>,
  M extends Method = 'POST',
>(
  call: { url: Url; method?: M; idempotencyKey?: string; timeout?: number } & RequestOptions<EndpointOf<Paths, M, Url>>,
) => Promise<ResponseBody<EndpointOf<Paths, M, Url>, Text>>

/**
 * Request data, as a backend receives it: the field names are known, the values may be anything. If the whole body is a
 * list or a string, it is in `list` or `text`.
 */
export type ReceivedData<Endpoint> = (RequestData<Endpoint> extends readonly unknown[]
  ? { list?: unknown }
  : RequestData<Endpoint> extends object
    ? { [Field in FieldOf<RequestData<Endpoint>>]?: unknown }
    : { text?: unknown }) & { [Field in FieldOf<Endpoint extends { query: infer Data } ? Data : never>]?: unknown }
/** Names of the fields. For a union, those of all its members. */
type FieldOf<Data> = Data extends unknown ? keyof Data : never
type SplitWords<Text extends string> = Text extends `${infer First} ${infer Rest}` ? First | SplitWords<Rest> : Text
/** Names of the fields in a request, without `id`, `userId` and those in `Except`, which are separated by spaces. */
export type FieldsOf<Endpoint, Except extends string = ''> = Exclude<
  keyof ReceivedData<Endpoint>,
  SplitWords<Except> | 'id' | 'userId'
>
/** Record in which a backend stores a form. It must have all fields that `FieldsOf` returns. */
export type StoredFields<Endpoint, Except extends string = ''> = Record<FieldsOf<Endpoint, Except>, Anything> &
  Record<string, Anything>
/** Accepts any value, but keeps literal types: 1 stays `1` and doesn't become `number`. */
type Anything = NonNullable<unknown> | '' | 0 | null | undefined

/** Endpoints whose paths begin with `Root`, without this prefix. */
type WithoutPrefix<Paths, Root extends string> = {
  [Key in keyof Paths as Key extends `${infer M} ${Root}${infer Url}` ? `${M} ${Url}` : never]: Paths[Key]
}
/** Endpoints of the host app (`vj`) and of each mini-app, by id. */
export interface Backends {
  vj: Account
  vq: Services
  frs: Business
  dvq: WithoutPrefix<Business, 'dvq/'>
  zvra: WithoutPrefix<Business, 'zvra/'>
  kvr: FamilyRoots
  lnq: WithoutPrefix<Dating, '/'>
  pmz: WithoutPrefix<Children, '/'>
}
