import { currentPage } from '@/platform/navigation'

const newestRequests = new WeakMap<object, Map<string, Promise<unknown>>>()

/** Returns the response, or `undefined` if `owner` has since sent a newer request on this topic. */
export async function latest<T>(owner: object, answer: Promise<T>, topic = ''): Promise<T | undefined> {
  const topics = newestRequests.get(owner) ?? new Map<string, Promise<unknown>>()
  newestRequests.set(owner, topics)
  topics.set(topic, answer)
  const isNewest = () => topics.get(topic) === answer
  try {
    const value = await answer
    return isNewest() ? value : undefined
  } catch (error) {
    if (isNewest()) throw error
  }
}

export async function unlessBusy<T>(owner: { busy: boolean }, work: () => Promise<T>): Promise<T | undefined> {
  if (owner.busy) return
  owner.busy = true
  try {
    return await work()
  } finally {
    owner.busy = false
  }
}

export const POLL_INTERVAL_MS = 5000

/** Calls `load` each time the current page is shown, and then every `ms` unless the last call is still running. */
export function poll(ms: number, load: () => unknown) {
  const page = currentPage()
  let timer: ReturnType<typeof setInterval> | undefined
  let currentLoad: object | undefined
  const stop = () => clearInterval(timer)
  async function loadOnce() {
    if (currentLoad) return
    const thisLoad = (currentLoad = {})
    try {
      await load()
    } finally {
      if (currentLoad === thisLoad) currentLoad = undefined
    }
  }
  const start = () => {
    stop()
    currentLoad = undefined
    void loadOnce()
    timer = setInterval(() => void loadOnce(), ms)
  }
  page.onShow(start)
  page.onHide(stop)
  page.onEnd(stop)
  if (page.isShown) start()
}

const savingFields = new WeakMap<object, Set<PropertyKey>>()

/**
 * Changes a like, a favourite or a switch immediately, and changes it back if `save` fails. Only one request runs at a
 * time, and the last of several taps counts.
 */
export async function toggle<Row extends object, Field extends keyof Row>(
  row: Row,
  field: Field,
  save: (on: boolean) => Promise<boolean>,
  { count }: { count?: keyof Row } = {},
) {
  const isBoolean = typeof row[field] === 'boolean'
  const isOn = () => Boolean(Number(row[field]))
  function set(on: boolean) {
    if (on === isOn()) return
    row[field] = (isBoolean ? on : Number(on)) as Row[Field]
    if (count) (row[count] as number) = (Number(row[count]) || 0) + (on ? 1 : -1)
  }
  let savedState = isOn()
  set(!savedState)
  const fields = savingFields.get(row) ?? new Set()
  savingFields.set(row, fields)
  if (fields.has(field)) return
  fields.add(field)
  while (isOn() !== savedState) {
    const on = isOn()
    if (await save(on).catch(() => false)) savedState = on
    else set(savedState)
  }
  fields.delete(field)
}

/** Returns the results of independent requests, `undefined` for each that failed. Throws if all of them did. */
export async function partialResults<Calls extends Promise<unknown>[]>(...calls: Calls) {
  const answers = await Promise.allSettled(calls)
  const [first] = answers
  if (first.status === 'rejected' && answers.every(({ status }) => status === 'rejected')) throw first.reason
  return answers.map((answer) => (answer.status === 'fulfilled' ? answer.value : undefined)) as {
    [place in keyof Calls]: Awaited<Calls[place]> | undefined
  }
}
