import { watch } from 'vue'
import { urlOf, normalizedQuery, type Query } from './addresses'
import type { Page } from './navigation'
import { safeStorage } from './storage'

/**
 * Synchronises the browser's history with the open pages: one entry per page, so that the browser's back button works
 * like a phone's.
 */
let navigation: Navigation
interface Navigation {
  /** From bottom to top. */
  stack: readonly Page[]
  /** Returns the overlay that the back button closes instead of the page, if one is open. */
  topOverlay(): { close(): void } | undefined
  goBack(animated: boolean): void
  /** Opens the page in the browser's URL when the app starts. */
  openFirst(address: string, queryObjects?: Query): Promise<void>
  /** Opens a URL from outside. */
  visit(address: string, queryObjects?: Query): Promise<void>
}

interface HistoryState {
  appStart: number
  depth: number
}
const appStart = Date.now()

/**
 * Storage key, followed by a position in the history, for the objects in a page's query. URLs don't contain them, but
 * the forward button and a restart need them.
 */
const OBJECTS_KEY = 'pageRecords:'
/** Queries of pages that were opened before the session ended. Their objects aren't stored again. */
const forgottenQueries = new WeakSet<Query>()
const tabStorage = safeStorage(() => sessionStorage)
function storeObjects(depth: number, query: Query) {
  const queryObjects = forgottenQueries.has(query)
    ? []
    : Object.entries(query).filter(([, value]) => typeof value === 'object')
  tabStorage.set(OBJECTS_KEY + depth, JSON.stringify(Object.fromEntries(queryObjects)))
}
const storedObjects = (depth: number) => JSON.parse(tabStorage.get(OBJECTS_KEY + depth) ?? '{}') as Query
/** Removes the stored objects of all queries, as they belong to the user whose session has ended. */
export function forgetStoredObjects(pages: Page[]) {
  pages.forEach(({ query }) => forgottenQueries.add(query))
  tabStorage
    .keys()
    .filter((key) => key.startsWith(OBJECTS_KEY))
    .forEach(tabStorage.remove)
}

/** Restarts the app with this page. */
export function restartAt(address: string, queryObjects: Query) {
  storeObjects(0, normalizedQuery(queryObjects))
  history.pushState({ appStart, depth: 0 } satisfies HistoryState, '', '#' + address)
  location.reload()
}

/**
 * The number of history entries before that of the first page: one, so that the app notices the back button there, or
 * none if going back from that page closes the app.
 */
const entriesBelowFirstPage = () => (navigation.stack[0]?.options.isQuit ? 0 : 1)
const topDepth = () => Math.max(navigation.stack.length - 1 + entriesBelowFirstPage(), navigation.topOverlay() ? 1 : 0)

/** The depth of the highest entry that the app has added. After going back, the browser can still return to it. */
let highestDepth = 0
/** Called at the next `popstate` event if the app itself has moved in the history. */
let onAppMove: (() => void) | undefined
let isSyncing = false
let startPageOpened = Promise.resolve()

/** Opens the page in the browser's URL and starts the synchronisation. */
export function startHistory(callbacks: Navigation) {
  navigation = callbacks
  const address = location.hash.slice(1)
  const place = history.state as HistoryState | null
  const queryObjects = place ? storedObjects(place.depth) : undefined
  history.replaceState({ appStart, depth: 0 } satisfies HistoryState, '')
  listenToHistory()
  startPageOpened = navigation.openFirst(address, queryObjects)
  return startPageOpened
}

function listenToHistory() {
  const onPopState = (event: PopStateEvent) => {
    // Other listeners must not get this event, such as those of components that open now.
    event.stopImmediatePropagation()
    const place = event.state as HistoryState | null
    if (!place) return void openAddress()
    if (onAppMove) return onAppMove()
    if (!navigation.stack.length) return
    if (place.appStart === appStart && place.depth > topDepth()) return void openAddress(storedObjects(place.depth))
    const overlay = navigation.topOverlay()
    if (overlay) overlay.close()
    // Going back closes the app here, so this skips the entries of its earlier starts.
    else if (navigation.stack.length === 1 && navigation.stack[0].options.isQuit) return history.back()
    // After a back gesture, the phone has already animated the page.
    else navigation.goBack(!event.hasUAVisualTransition)
    void syncHistory()
  }
  window.addEventListener('popstate', onPopState, { capture: true })
  watch(navigation.topOverlay, () => navigation.stack.length && void syncHistory())
}

/** Opens a URL that was typed into the browser, or reached with its forward button. */
async function openAddress(queryObjects?: Query) {
  const address = location.hash.slice(1)
  const isTop = () => {
    const top = navigation.stack.at(-1)
    return top && urlOf(top.route, '', top.query) === address
  }
  highestDepth = navigation.stack.length ? topDepth() + (isTop() ? 0 : 1) : 0
  history.replaceState({ appStart, depth: highestDepth } satisfies HistoryState, '')
  onAppMove?.()
  await startPageOpened
  if (!isTop()) await navigation.visit(address, queryObjects)
  void syncHistory()
}

export async function syncHistory() {
  if (isSyncing) return
  isSyncing = true
  for (;;) {
    const state = history.state as HistoryState | null
    const depth = state?.appStart === appStart ? state.depth : -1
    const targetDepth = topDepth()
    highestDepth = Math.min(highestDepth, targetDepth)
    // Chrome's back button skips entries that were added without a tap, so they are restored.
    const reachableDepth = Math.max(highestDepth, Math.min(depth, targetDepth))
    if (reachableDepth !== depth) {
      await new Promise<void>((resolve) => {
        onAppMove = resolve
        history.go(reachableDepth - depth)
      })
      onAppMove = undefined
      continue
    }
    const place: HistoryState = { appStart, depth: Math.min(depth + 1, targetDepth) }
    const { route, query } =
      navigation.stack[Math.max(0, Math.min(place.depth - entriesBelowFirstPage(), navigation.stack.length - 1))]
    storeObjects(place.depth, query)
    const address = '#' + urlOf(route, '', query)
    if (depth === targetDepth) history.replaceState(place, '', address)
    else history.pushState(place, '', address)
    highestDepth = place.depth
    if (place.depth === targetDepth) break
  }
  isSyncing = false
}
