import { watch } from 'vue'
import { urlOf, normalizedQuery, type Query } from './page-urls'
import type { Page } from './navigation'
import { safeStorage } from './storage'

let navigation: Navigation
interface Navigation {
  /** The open pages, from bottom to top. */
  stack: readonly Page[]
  topOverlay(): { close(): void } | undefined
  goBack(animated: boolean): void
  openFirst(url: string, queryObjects?: Query): Promise<void>
  visit(url: string, queryObjects?: Query): Promise<void>
}

interface HistoryState {
  appStart: number
  depth: number
}
const appStart = Date.now()

/** Storage keys for the objects in a page's query start with this, followed by the page's position in the history. */
const OBJECTS_KEY = 'pageRecords:'
/** Queries of pages from an earlier session, whose objects must not be stored again. */
const forgottenQueries = new WeakSet<Query>()
const tabStorage = safeStorage(() => sessionStorage)
function storeObjects(depth: number, query: Query) {
  const queryObjects = forgottenQueries.has(query)
    ? []
    : Object.entries(query).filter(([, value]) => typeof value === 'object')
  tabStorage.set(OBJECTS_KEY + depth, JSON.stringify(Object.fromEntries(queryObjects)))
}
const storedObjects = (depth: number) => JSON.parse(tabStorage.get(OBJECTS_KEY + depth) ?? '{}') as Query
/** Deletes the stored objects of all queries when the session ends. */
export function forgetStoredObjects(pages: Page[]) {
  pages.forEach(({ query }) => forgottenQueries.add(query))
  tabStorage
    .keys()
    .filter((key) => key.startsWith(OBJECTS_KEY))
    .forEach(tabStorage.remove)
}

export function restartAt(url: string, queryObjects: Query) {
  storeObjects(0, normalizedQuery(queryObjects))
  history.pushState({ appStart, depth: 0 } satisfies HistoryState, '', '#' + url)
  location.reload()
}

let wasTapped = false
/**
 * The number of history entries before the first page. If there are none, the back button closes the app. Browsers may
 * skip entries that were added without a tap, so a second one is added after the first tap.
 */
const entriesBelowFirstPage = () => (navigation.stack[0]?.options.isQuit ? 0 : wasTapped ? 2 : 1)
const topDepth = () => Math.max(navigation.stack.length - 1 + entriesBelowFirstPage(), navigation.topOverlay() ? 1 : 0)

/** The position of the highest history entry that belongs to an open page or dialog. */
let highestDepth = 0
/** Called at the next `popstate` event if the app itself has moved in the history. */
let onAppMove: (() => void) | undefined
let isSyncing = false
let startPageOpened = Promise.resolve()

/** Synchronises the browser's history with the open pages, so that its back button works like a phone's. */
export function startHistory(callbacks: Navigation) {
  navigation = callbacks
  const url = location.hash.slice(1)
  const state = history.state as HistoryState | null
  const queryObjects = state ? storedObjects(state.depth) : undefined
  history.replaceState({ appStart, depth: 0 } satisfies HistoryState, '')
  listenToHistory()
  startPageOpened = navigation.openFirst(url, queryObjects)
  return startPageOpened
}

function listenToHistory() {
  const onPopState = (event: PopStateEvent) => {
    // Keeps this event from listeners that were added later.
    event.stopImmediatePropagation()
    const state = event.state as HistoryState | null
    if (!state) return void openAddress()
    if (onAppMove) return onAppMove()
    if (!navigation.stack.length) return
    if (state.appStart === appStart && state.depth > topDepth()) return void openAddress(storedObjects(state.depth))
    const overlay = navigation.topOverlay()
    if (overlay) overlay.close()
    // Going back from this page closes the app, so skip the history entries of its earlier starts.
    else if (navigation.stack.length === 1 && navigation.stack[0].options.isQuit) return history.back()
    // After a back gesture, the phone has already animated the page.
    else navigation.goBack(!event.hasUAVisualTransition)
    void syncHistory()
  }
  window.addEventListener('popstate', onPopState, { capture: true })
  const onFirstTap = () => {
    wasTapped = true
    if (navigation.stack.length) void syncHistory()
  }
  window.addEventListener('click', onFirstTap, { capture: true, once: true })
  watch(navigation.topOverlay, () => navigation.stack.length && void syncHistory())
}

/** Opens a URL that was typed into the browser, or reached with its forward button. */
async function openAddress(queryObjects?: Query) {
  const url = location.hash.slice(1)
  const isTop = () => {
    const top = navigation.stack.at(-1)
    return top && urlOf(top.route, '', top.query) === url
  }
  highestDepth = navigation.stack.length ? topDepth() + (isTop() ? 0 : 1) : 0
  history.replaceState({ appStart, depth: highestDepth } satisfies HistoryState, '')
  onAppMove?.()
  await startPageOpened
  if (!isTop()) await navigation.visit(url, queryObjects)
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
    // Chrome's back button skips entries that were added without a tap, so go forward to them again.
    const reachableDepth = Math.max(highestDepth, Math.min(depth, targetDepth))
    if (reachableDepth !== depth) {
      await new Promise<void>((resolve) => {
        onAppMove = resolve
        history.go(reachableDepth - depth)
      })
      onAppMove = undefined
      continue
    }
    const nextState: HistoryState = { appStart, depth: Math.min(depth + 1, targetDepth) }
    const { route, query } =
      navigation.stack[Math.max(0, Math.min(nextState.depth - entriesBelowFirstPage(), navigation.stack.length - 1))]
    storeObjects(nextState.depth, query)
    const url = '#' + urlOf(route, '', query)
    if (depth === targetDepth) history.replaceState(nextState, '', url)
    else history.pushState(nextState, '', url)
    highestDepth = nextState.depth
    if (nextState.depth === targetDepth) break
  }
  isSyncing = false
}
