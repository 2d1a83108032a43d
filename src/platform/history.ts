import { watch } from 'vue'
import { addressOf, plain, type Query } from './addresses'
import type { Page } from './navigation'
import { shelf } from './storage'

/**
 * Synchronises the browser's history with the open pages: one entry per page, so that the browser's back button works
 * like a phone's.
 */
let pages: Pages
interface Pages {
  /** From bottom to top. */
  stack: readonly Page[]
  /** Returns the overlay that the back button closes instead of the page, if one is open. */
  topOverlay(): { close(): void } | undefined
  goBack(animated: boolean): void
  /** Opens the page in the browser's URL when the app starts. */
  openFirst(address: string, records?: Query): Promise<void>
  /** Opens a URL from outside. */
  visit(address: string, records?: Query): Promise<void>
}

interface Place {
  run: number
  depth: number
}
const run = Date.now()

/**
 * Storage key, followed by a position in the history, for the objects in a page's query. URLs don't contain them, but
 * the forward button and a restart need them.
 */
const RECORDS = 'pageRecords:'
/** Queries of pages that were opened before the session ended. Their objects aren't stored again. */
const forgotten = new WeakSet<Query>()
const places = shelf(() => sessionStorage)
function keepRecords(depth: number, query: Query) {
  const records = forgotten.has(query) ? [] : Object.entries(query).filter(([, value]) => typeof value === 'object')
  places.set(RECORDS + depth, JSON.stringify(Object.fromEntries(records)))
}
const recordsAt = (depth: number) => JSON.parse(places.get(RECORDS + depth) ?? '{}') as Query
/** Removes the stored objects of all queries, as they belong to the user whose session has ended. */
export function forgetRecords(drawn: Page[]) {
  drawn.forEach(({ query }) => forgotten.add(query))
  places
    .keys()
    .filter((key) => key.startsWith(RECORDS))
    .forEach(places.remove)
}

/** Restarts the app with this page. */
export function restartAt(address: string, records: Query) {
  keepRecords(0, plain(records))
  history.pushState({ run, depth: 0 } satisfies Place, '', '#' + address)
  location.reload()
}

/**
 * The number of history entries before that of the first page: one, so that the app notices the back button there, or
 * none if going back from that page closes the app.
 */
const ground = () => (pages.stack[0]?.options.isQuit ? 0 : 1)
const topDepth = () => Math.max(pages.stack.length - 1 + ground(), pages.topOverlay() ? 1 : 0)

/** The depth of the highest entry that the app has added. After going back, the browser can still return to it. */
let reach = 0
/** Called at the next `popstate` event if the app itself has moved in the history. */
let moved: (() => void) | undefined
let matching = false
let started = Promise.resolve()

/** Opens the page in the browser's URL and starts the synchronisation. */
export function startHistory(whose: Pages) {
  pages = whose
  const address = location.hash.slice(1)
  const place = history.state as Place | null
  const records = place ? recordsAt(place.depth) : undefined
  history.replaceState({ run, depth: 0 } satisfies Place, '')
  watchHistory()
  started = pages.openFirst(address, records)
  return started
}

function watchHistory() {
  const hear = (event: PopStateEvent) => {
    // Other listeners must not get this event, such as those of components that open now.
    event.stopImmediatePropagation()
    const place = event.state as Place | null
    if (!place) return void openAddress()
    if (moved) return moved()
    if (!pages.stack.length) return
    if (place.run === run && place.depth > topDepth()) return void openAddress(recordsAt(place.depth))
    const overlay = pages.topOverlay()
    if (overlay) overlay.close()
    // Going back closes the app here, so this skips the entries of its earlier starts.
    else if (pages.stack.length === 1 && pages.stack[0].options.isQuit) return history.back()
    // After a back gesture, the phone has already animated the page.
    else pages.goBack(!event.hasUAVisualTransition)
    void matchHistory()
  }
  window.addEventListener('popstate', hear, { capture: true })
  watch(pages.topOverlay, () => pages.stack.length && void matchHistory())
}

/** Opens a URL that was typed into the browser, or reached with its forward button. */
async function openAddress(records?: Query) {
  const address = location.hash.slice(1)
  const isTop = () => {
    const top = pages.stack.at(-1)
    return top && addressOf(top.route, '', top.query) === address
  }
  reach = pages.stack.length ? topDepth() + (isTop() ? 0 : 1) : 0
  history.replaceState({ run, depth: reach } satisfies Place, '')
  moved?.()
  await started
  if (!isTop()) await pages.visit(address, records)
  void matchHistory()
}

export async function matchHistory() {
  if (matching) return
  matching = true
  for (;;) {
    const state = history.state as Place | null
    const depth = state?.run === run ? state.depth : -1
    const want = topDepth()
    reach = Math.min(reach, want)
    // Chrome's back button skips entries that were added without a tap, so they are restored.
    const known = Math.max(reach, Math.min(depth, want))
    if (known !== depth) {
      await new Promise<void>((resolve) => {
        moved = resolve
        history.go(known - depth)
      })
      moved = undefined
      continue
    }
    const place: Place = { run, depth: Math.min(depth + 1, want) }
    const { route, query } = pages.stack[Math.max(0, Math.min(place.depth - ground(), pages.stack.length - 1))]
    keepRecords(place.depth, query)
    const address = '#' + addressOf(route, '', query)
    if (depth === want) history.replaceState(place, '', address)
    else history.pushState(place, '', address)
    reach = place.depth
    if (place.depth === want) break
  }
  matching = false
}
