import { watch } from 'vue'
import { addressOf, plain, type Query } from './addresses'
import type { Page } from './navigation'
import { shelf } from './storage'

/** The browser's history follows the open pages: one entry a page, so that its back key works like a phone's. */
let pages: Pages
interface Pages {
  /** The lowest first. */
  stack: readonly Page[]
  /** What closes next on the way back, before any page does. */
  topCover(): { close(): void } | undefined
  goBack(animated: boolean): void
  /** Opens the page that the browser's address names at the start. */
  openFirst(address: string, records?: Query): Promise<void>
  /** Opens an address from outside. */
  visit(address: string, records?: Query): Promise<void>
}

interface Place {
  run: number
  depth: number
}
const run = Date.now()

/** Records of the pages in the browser's history, by their place there: for its forward key, and for a restart. */
const RECORDS = 'pageRecords:'
/** What open pages got from a session that is over. */
const forgotten = new WeakSet<Query>()
const places = shelf(() => sessionStorage)
function keepRecords(depth: number, query: Query) {
  const records = forgotten.has(query) ? [] : Object.entries(query).filter(([, value]) => typeof value === 'object')
  places.set(RECORDS + depth, JSON.stringify(Object.fromEntries(records)))
}
const recordsAt = (depth: number) => JSON.parse(places.get(RECORDS + depth) ?? '{}') as Query
/** What pages were opened with is the user's who opened them. */
export function forgetRecords(drawn: Page[]) {
  drawn.forEach(({ query }) => forgotten.add(query))
  places
    .keys()
    .filter((key) => key.startsWith(RECORDS))
    .forEach(places.remove)
}

/** Starts the app anew, with this page. */
export function restartAt(address: string, records: Query) {
  keepRecords(0, plain(records))
  history.pushState({ run, depth: 0 } satisfies Place, '', '#' + address)
  location.reload()
}

/** One entry lies below that of the lowest page, where the app still hears of the back key, unless it is left from there. */
const ground = () => (pages.stack[0]?.options.isQuit ? 0 : 1)
const topDepth = () => Math.max(pages.stack.length - 1 + ground(), pages.topCover() ? 1 : 0)

/** Up to here the browser still has the entries of the open pages, when the back key has led past them. */
let reach = 0
/** The app itself moves in the history. */
let moved: (() => void) | undefined
let matching = false
let started = Promise.resolve()

/** Opens the page that the browser's address names, and follows the pages from then on. */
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
    // Whatever opens now must not hear the event that has opened it.
    event.stopImmediatePropagation()
    const place = event.state as Place | null
    if (!place) return void openAddress()
    if (moved) return moved()
    if (!pages.stack.length) return
    if (place.run === run && place.depth > topDepth()) return void openAddress(recordsAt(place.depth))
    const cover = pages.topCover()
    if (cover) cover.close()
    // Entries that an earlier start left behind are no places to stop at.
    else if (pages.stack.length === 1 && pages.stack[0].options.isQuit) return history.back()
    // After a back gesture, the phone has already animated the page.
    else pages.goBack(!event.hasUAVisualTransition)
    void matchHistory()
  }
  window.addEventListener('popstate', hear, { capture: true })
  watch(pages.topCover, () => pages.stack.length && void matchHistory())
}

/** An address typed into the browser while the app runs, or still starts, opens its page like any other; so does the browser's forward key. */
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
    // Chrome's back key skips entries that were added without a tap: those that it has passed are gone back to.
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
