import { currentPage } from '@/platform/navigation'

const newest = new WeakMap<object, Map<string, Promise<unknown>>>()

/** The answer, or nothing when the owner has asked for something newer in the meantime. */
export async function latest<T>(owner: object, answer: Promise<T>, topic = ''): Promise<T | undefined> {
  const topics = newest.get(owner) ?? new Map<string, Promise<unknown>>()
  newest.set(owner, topics)
  topics.set(topic, answer)
  const isNewest = () => topics.get(topic) === answer
  try {
    const value = await answer
    return isNewest() ? value : undefined
  } catch (error) {
    if (isNewest()) throw error
  }
}

/** One at a time: while it runs the owner is `busy`, which frees its button on every outcome. */
export async function once<T>(owner: { busy: boolean }, work: () => Promise<T>): Promise<T | undefined> {
  if (owner.busy) return
  owner.busy = true
  try {
    return await work()
  } finally {
    owner.busy = false
  }
}

/** So long a slow answer is waited for before the question is asked anew. */
const PATIENCE = 8000

/** Asks again and again while the page that is open now is shown. On a slow line it waits for the answer first. */
export function poll(ms: number, load: () => unknown) {
  const page = currentPage()
  let timer: ReturnType<typeof setInterval> | undefined
  let askedAt = 0
  const stop = () => clearInterval(timer)
  async function ask() {
    if (Date.now() - askedAt < PATIENCE) return
    const now = (askedAt = Date.now())
    await load()
    if (askedAt === now) askedAt = 0
  }
  const start = () => {
    stop()
    askedAt = 0
    void ask()
    timer = setInterval(() => void ask(), ms)
  }
  page.onShow(start)
  page.onHide(stop)
  page.onEnd(stop)
  if (page.shown) start()
}

/** Sets a like, a collection, a follow or a switch at once, and takes it back when it was refused. */
export async function toggle<Row, Field extends keyof Row>(
  row: Row,
  field: Field,
  save: (on: boolean) => Promise<boolean>,
  { count }: { count?: keyof Row } = {},
) {
  const before = row[field]
  const on = !Number(before)
  const add = (step: number) => {
    if (count) (row[count] as number) = Number(row[count]) + step
  }
  row[field] = (typeof before === 'boolean' ? on : Number(on)) as Row[Field]
  add(on ? 1 : -1)
  if (await save(on).catch(() => false)) return
  row[field] = before
  add(on ? -1 : 1)
}
