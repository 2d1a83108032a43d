/** The account backend; paths without a leading slash. Its words for the user are `message`, with some paths `msg`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Account {}

/** The business root: business, education (`dvq/…`) and medicine (`zvra/…`); paths without a leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Business {}

/** The children's backend; paths with their slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Children {}

/** The dating backend; paths with their slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Dating {}

/** The family-roots backend; paths without a leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface FamilyRoots {}

/** The services backend; paths without a leading slash. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Services {}

/** What the phone keeps under keys that the whole app shares. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Stored {}

/**
 * What two people say to each other, by the mini-app in which they talk: `sent` by the app, `message` back to both,
 * `notice` what the backend says besides, `row` a conversation in a list. Each socket begins with all messages or rows;
 * single ones follow, new or changed.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the subjects
export interface Chats {}

/**
 * A path in one of these interfaces, each beside its records:
 *
 *     'POST skills/save': { ask: Skill; answer: { id: Id } }
 *     'GET skills/:id': { answer: Skill }
 *
 * `ask` is the data, `query` what goes into the address of a path that has a body too, `answer` the data of a success,
 * null where there is none. Rarely: `map` stands beside the data, `bare` comes without code and text, `form` wants the
 * encoding of a form instead of JSON, `upload` takes a file.
 */
export interface Path {
  ask?: unknown
  query?: object
  answer?: unknown
  map?: object | null
  bare?: unknown
  form?: true
  upload?: true
}
export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

/** In place of `:id` stands any text. */
type Filled<Url extends string> = Url extends `${infer Before}:${infer Part}`
  ? `${Before}${string}${Part extends `${string}/${infer After}` ? `/${Filled<After>}` : ''}`
  : Url
export type UrlOf<Paths, M extends string> = {
  [Key in keyof Paths]: Key extends `${M} ${infer Url}`
    ? Paths[Key] extends { upload: true }
      ? never
      : Filled<Url>
    : never
}[keyof Paths] &
  string
/** What stands for a part spans no slash: `comments/reply/1` is no `comments/:id`. */
type Fits<Url extends string, Pattern extends string> = Url extends Pattern
  ? Url extends `${Pattern}/${string}`
    ? false
    : true
  : false
/** A path that is written out goes before one with a part of its own. */
export type At<Paths, M extends string, Url extends string> = `${M} ${Url}` extends keyof Paths
  ? Paths[`${M} ${Url}`]
  : {
      [Key in keyof Paths]: Key extends `${M} ${infer Pattern}`
        ? true extends Fits<Url, Filled<Pattern>>
          ? Paths[Key]
          : never
        : never
    }[keyof Paths]

export type Ask<Path> = Path extends { ask: infer Data } ? Data : Record<string, never>
export type Answer<Path> = Path extends { answer: infer Data } ? Data : Path extends { bare: infer Data } ? Data : null
/** Whether a call may leave its data out: nothing is asked, or nothing that is needed. */
export type MayBeSilent<Path> = Path extends { ask: infer Data } ? (object extends Data ? true : false) : true
type Data<Path> = MayBeSilent<Path> extends true ? { data?: Ask<Path> } : { data: Ask<Path> }
type Query<Path> = Path extends { query: infer Data } ? { query: Data } : { query?: never }
type Form<Path> = Path extends { form: true } ? { form: true } : { form?: never }
/** What a caller gives beside path and method. */
export type Given<Path> = Data<Path> & Query<Path> & Form<Path>

/** What a caller gets. `Text` is where a backend puts its words for the user. */
export type Reply<Path, Text extends string> = Path extends { bare: infer Data }
  ? Data
  : { code: number | string; data: Answer<Path>; map: Path extends { map: infer More } ? More : undefined } & Record<
      Text,
      string
    >

/**
 * How pages ask a backend: path, method and data fit together, and the answer has its type by itself. `number` is for a
 * caller that keeps the number of its deed itself (see `newNumber`), `timeout` for answers that take their time.
 */
export type Client<Paths, Text extends string = 'msg' | 'message'> = <
  const Url extends UrlOf<Paths, M>,
  M extends Method = 'POST',
>(
  call: { url: Url; method?: M; number?: string; closes?: string; timeout?: number } & Given<At<Paths, M, Url>>,
) => Promise<Reply<At<Paths, M, Url>, Text>>

/** What arrives has the names of the contract, and may hold anything. A list or a text as the whole body has its own. */
export type Asked<Path> = (Ask<Path> extends readonly unknown[]
  ? { list?: unknown }
  : Ask<Path> extends object
    ? { [Field in FieldOf<Ask<Path>>]?: unknown }
    : { text?: unknown }) & { [Field in FieldOf<Path extends { query: infer Data } ? Data : never>]?: unknown }
/** Of each form that the data may have. */
type FieldOf<Data> = Data extends unknown ? keyof Data : never
type WordsIn<Text extends string> = Text extends `${infer First} ${infer Rest}` ? First | WordsIn<Rest> : Text
/** The fields of a form but for some, "type state". Whose it is, a backend knows by itself. */
export type FieldsOf<Path, Aside extends string = ''> = Exclude<keyof Asked<Path>, WordsIn<Aside> | 'id' | 'userId'>
/**
 * What a record holds of a form: a field that its backend forgets is an error there. `Aside` are those that it keeps under
 * other names, or not at all.
 */
export type Held<Path, Aside extends string = ''> = Record<FieldsOf<Path, Aside>, Anything> & Record<string, Anything>
/** Words and codes keep their own types. */
type Anything = NonNullable<unknown> | '' | 0 | null | undefined

/** The paths below a mini-app's own root, without a slash in front. */
type Below<Paths, Root extends string> = {
  [Key in keyof Paths as Key extends `${infer M} ${Root}${infer Url}` ? `${M} ${Url}` : never]: Paths[Key]
}
/** What each mini-app's backend answers. */
export interface Backends {
  vj: Account
  vq: Services
  frs: Business
  dvq: Below<Business, 'dvq/'>
  zvra: Below<Business, 'zvra/'>
  kvr: FamilyRoots
  lnq: Below<Dating, '/'>
  pmz: Below<Children, '/'>
}
