import {
  getCurrentScope,
  markRaw,
  nextTick,
  onScopeDispose,
  reactive,
  shallowReactive,
  type Component,
  type ComponentPublicInstance,
} from 'vue'
import { addressOf, plain, queryIn, type Address, type Opening, type Query } from './addresses'
import { overlays } from './overlays'
import { stopWaiting, toast, withLoading } from './dialogs'
import { matchHistory, restartAt, startHistory } from './history'
import { isOnline } from './connection'
import { loadPullRefresh } from './pull-refresh'
import { privacyAsked } from './runtime'

/** The options of a page. By default, it is opaque, in portrait and can be scrolled. */
export interface PageOptions {
  /** Read by screen readers if the page shows no title. */
  name?: string
  /** A tab, which stays open while the app runs. */
  isTabBar?: boolean
  /** Going back closes the app. */
  isQuit?: boolean
  /** The default content of the navigation bar. */
  titleBar?: { title: string; color: string; buttons?: string[] }
  pullDown?: boolean
  fixed?: boolean
  landscape?: boolean
  transparent?: boolean
  /** Whether background and status bar are dark. */
  dark?: boolean
  animation?: Animation
  /** The colour for thin lines and tints. */
  bright?: string
  /** The colour for texts, links and filled buttons, which has enough contrast. */
  accent?: string
  /** Replaces the app's text size. */
  textSize?: string
}

export type Animation = 'slide' | 'fade' | 'none'
interface Motion {
  animation?: Animation
  duration?: number
}
type Hook =
  | 'onLoad'
  | 'onShow'
  | 'onHide'
  | 'onUnload'
  | 'onPullDownRefresh'
  | 'onReachBottom'
  | 'onBackPress'
  | 'onPageScroll'
  | 'onTitleBarButton'

export interface Page<Read = Query> {
  id: number
  /** The path, starting with "/". */
  route: string
  query: Read
  options: PageOptions
  component: Component
  instance?: ComponentPublicInstance
  shown: boolean
  /** Whether it can be seen: the top page, and those below that are visible through it or while it moves. */
  visible: boolean
  moving: 'in' | 'out' | ''
  animation: Animation
  duration: number
  refreshing: boolean
  /** The colour of the status bar, if the page changes it. */
  statusBar?: string
  /**
   * If a component adds a listener, it is removed together with the component. `onEnd` listeners are also called then.
   */
  onShow(listener: Listener): void
  onHide(listener: Listener): void
  onEnd(listener: Listener): void
  /** Called before going back, like a page's `onBackPress`. Returns true to stay on the page. */
  onBack(listener: () => boolean): void
}
type Listener = () => void

type Kind = 'navigateTo' | 'redirectTo' | 'reLaunch' | 'switchTab'
export interface Target {
  kind: Kind
  /** The original URL with its query. */
  url: string
  path: string
}
type Interceptor = (to: Target) => boolean | void

export interface Registry {
  pages: Map<string, PageOptions>
  /** Loads the page's code. */
  load(path: string): Promise<Component>
  entry: string
  home: string
  /** Shows why something has failed. */
  tellFailure(error: unknown): void
}

let registry: Registry
let nextId = 1
const interceptors: Interceptor[] = []
const opening = new Set<string>()
const stack = shallowReactive<Page[]>([])
const sleepingTabs = shallowReactive<Page[]>([])
const leaving = shallowReactive<Page[]>([])

/** All rendered pages, from bottom to top. */
export const drawnPages = () => [...sleepingTabs, ...stack, ...leaving].sort((a, b) => a.id - b.id)
export const pageStack = (): readonly Page[] => stack
export const currentPage = <Read = Query>() => stack[stack.length - 1] as Page<Read>

/** Adds a function that is called before a page opens. It returns false to prevent that. */
export function intercept(interceptor: Interceptor) {
  interceptors.push(interceptor)
}

export function startNavigation(pages: Registry) {
  registry = pages
  return startHistory({ stack, topOverlay, goBack, openFirst, visit })
}

/** Opens the page in the browser's URL, or the start page. */
async function openFirst(address: string, records?: Query) {
  if (address && privacyAsked() && (await open('reLaunch', address, records))) return
  await open('reLaunch', registry.entry)
  if (address && !privacyAsked()) void visit(address, records)
}

/**
 * Opens a URL from outside. When the app is first used, this waits until the user has given consent on the start page.
 */
async function visit(address: string, records?: Query) {
  const isTab = registry.pages.get(address.split('?')[0])?.isTabBar
  const entry = currentPage().route === registry.entry ? currentPage() : undefined
  if (entry && !privacyAsked()) entry.onEnd(() => setTimeout(() => void visit(address, records)))
  // Replaces the start page, which would close the pages above it when it ends.
  else await open(isTab ? 'switchTab' : entry ? 'redirectTo' : 'navigateTo', address, records)
}

/**
 * Opens a page above the current one. Objects in the query are stored on the phone instead of in the URL. Returns
 * false, without any change, if the path is unknown, the code can't be loaded, or an interceptor has prevented it.
 */
export function navigateTo<Url extends string>(url: Address<Url>, ...how: [...Opening<Url>, motion?: Motion]) {
  const [query, { animation, duration = 300 } = {}] = how as unknown as [Query?, Motion?]
  return open('navigateTo', url, query, animation, duration)
}
export const redirectTo = <Url extends string>(url: Address<Url>, ...[query]: Opening<Url>) =>
  open('redirectTo', url, query)
export const reLaunch = <Url extends string>(url: Address<Url>, ...[query]: Opening<Url>) =>
  open('reLaunch', url, query)
export const switchTab = (url: string) => open('switchTab', url)

/** How often the user has gone back or changed the tab. */
let turns = 0
/** Closes `delta` pages. If only one page is open, opens the home tab instead, unless that page is a tab itself. */
export function navigateBack(delta = 1, animated = true) {
  turns++
  if (stack.length === 1) {
    if (!stack[0].options.isTabBar) void switchTab(registry.home)
    return
  }
  const count = Math.min(delta, stack.length - 1)
  const [top] = stack.splice(stack.length - 1, 1)
  const between = stack.splice(stack.length - count + 1)
  leave(top, animated)
  between.forEach((page) => leave(page))
  settle()
}

/** Closes this page, even if others are above it. */
export function closePage(page: Page) {
  if (page === currentPage()) return navigateBack()
  const index = stack.indexOf(page)
  if (index < 0) return
  stack.splice(index, 1)
  leave(page)
  settle()
}

/** Returns the overlay that the back button closes instead of the page, if one is open. */
export const topOverlay = () => overlays.findLast(({ page }) => [undefined, currentPage()].includes(page()))

/** Goes back, unless the page prevents it. */
export const systemBack = () => goBack(true)
function goBack(animated: boolean) {
  const page = currentPage()
  if (page && !isHeld(page)) navigateBack(1, animated)
}
const isHeld = (page: Page) =>
  call(page, 'onBackPress') === true || [...hearers.get(page)!.back].some((listener) => attempt(listener) === true)

async function open(
  kind: Kind,
  url: string,
  query: Query = {},
  animation?: Animation,
  duration = 300,
): Promise<boolean> {
  const [path, text = ''] = url.split(/\?(.*)/s)
  const options = registry.pages.get(path)
  if (!options || (kind === 'switchTab' && !options.isTabBar)) return false
  // The start page is always allowed, so that there is something to show.
  const isStart = !stack.length && path === registry.entry
  if (!isStart && interceptors.some((interceptor) => interceptor({ kind, url, path }) === false)) return false

  if (kind === 'switchTab') turns++
  const from = currentPage()
  const begun = turns
  let isForgone = false
  /** Whether to open the page when its code has arrived. The user may have gone elsewhere in the meantime. */
  const isWanted = () => !isForgone && (kind !== 'navigateTo' || begun === turns || stack.includes(from))
  const address = kind + addressOf(path, text, query)
  if (kind === 'navigateTo' && opening.has(address)) return false
  // The URL stays in `opening` for another 500 ms after loading, so that a double tap doesn't open the page twice.
  opening.add(address)
  const load = () => inTime(Promise.all([registry.load(path), options.pullDown && loadPullRefresh()]))
  const code = load().catch(() => (isWanted() ? codeMissing(load, addressOf(path, text, query), query) : undefined))
  function forgo() {
    isForgone = true
    opening.delete(address)
  }
  const component = await (stack.length ? withLoading(code, forgo) : code)
    .then((parts) => parts?.[0])
    .finally(() => setTimeout(() => opening.delete(address), 500))
  if (!component || !isWanted()) return false

  const awake = kind === 'switchTab' && [...stack, ...sleepingTabs].find((page) => page.route === path)
  const page = awake || createPage(path, options, { ...queryIn(text), ...plain(query) }, component)
  const top = currentPage()
  if (page === top) return true
  if (kind === 'navigateTo') {
    page.animation = animation ?? options.animation ?? 'slide'
    page.duration = duration
    if (page.animation !== 'none') page.moving = 'in'
  } else {
    const closed = kind === 'redirectTo' ? stack.splice(-1) : stack.splice(0)
    for (const old of closed) {
      if (kind === 'switchTab' && old.options.isTabBar) sleep(old)
      else leave(old)
    }
    if (kind === 'reLaunch') sleepingTabs.splice(0).forEach((old) => leave(old))
    if (awake) sleepingTabs.splice(sleepingTabs.indexOf(awake), 1)
  }
  stack.push(page)
  settle()
  await nextTick()
  return true
}

/**
 * Timeout for loading a page's code, in ms. Together with the connection check that follows, it is as long as the
 * timeout of requests.
 */
const PATIENCE = 10_000
/** Rejects with `undefined` after the time limit. */
const inTime = <T>(code: Promise<T>) =>
  Promise.race([code, new Promise<never>((_, fail) => setTimeout(fail, PATIENCE))])

/**
 * Called if a page's code can't be loaded. Without a connection, shows an error. If the app was updated on the server,
 * restarts it with this page.
 */
async function codeMissing<T>(load: () => Promise<T>, address: string, records: Query): Promise<T | undefined> {
  // No other page is open yet, so src/first.ts shows the error and restarts the app.
  const isStart = stack.every(({ route }) => route === registry.entry)
  if (isStart) return new Promise(() => window.dispatchEvent(new Event('stranded')))
  let isGone = false
  if (await isOnline()) {
    try {
      return await load()
    } catch (error) {
      // After a timeout, `failure` is `undefined`. Restarting on a slow connection could lose the open pages.
      isGone = Boolean(error) && (await isOnline())
    }
  }
  if (!isGone) {
    toast('网络异常，请重试')
    return
  }
  restartAt(address, records)
}

function createPage(route: string, options: PageOptions, query: Query, component: Component): Page {
  const listeners: Hearers = { show: new Set(), hide: new Set(), end: new Set(), back: new Set() }
  const page: Page = reactive({
    id: nextId++,
    route,
    query: markRaw(query),
    options,
    component: markRaw(component),
    shown: false,
    visible: true,
    moving: '' as const,
    animation: 'none' as const,
    duration: 0,
    refreshing: false,
    onShow: hang(listeners.show),
    onHide: hang(listeners.hide),
    onBack: hang(listeners.back),
    onEnd(listener: Listener) {
      const end = () => void (listeners.end.delete(end) && listener())
      listeners.end.add(end)
      if (getCurrentScope()) onScopeDispose(end)
    },
  })
  hearers.set(page, listeners)
  return page
}
interface Hearers {
  show: Set<Listener>
  hide: Set<Listener>
  end: Set<Listener>
  back: Set<() => boolean>
}
const hearers = new WeakMap<Page, Hearers>()
const hang =
  <Heard>(listeners: Set<Heard>) =>
  (listener: Heard) => {
    listeners.add(listener)
    if (getCurrentScope()) onScopeDispose(() => listeners.delete(listener))
  }
const tell = (page: Page, what: 'show' | 'hide' | 'end') =>
  hearers.get(page)![what].forEach((listener) => attempt(listener))

/** Runs a listener. Its errors don't affect others or the navigation. */
function attempt<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch (fault) {
    reportError(fault)
  }
}

/** Called by `PageFrame` before it mounts the page's component. Afterwards, it calls `pageMounted`. */
export function pageCreated(page: Page, instance: ComponentPublicInstance) {
  page.instance = markRaw(instance)
  call(page, 'onLoad', page.query)
}
export function pageMounted(page: Page) {
  if (page === currentPage()) show(page)
}
export async function pulledDown(page: Page) {
  page.refreshing = true
  await call(page, 'onPullDownRefresh')
  page.refreshing = false
}
export function pageMoved(page: Page) {
  if (page.moving === 'out') leaving.splice(leaving.indexOf(page), 1)
  page.moving = ''
  arrange()
}

export function call(page: Page, hook: Hook, ...values: unknown[]): unknown {
  const handlers = (page.instance?.$options as Record<string, unknown> | undefined)?.[hook]
  let result: unknown
  for (const handler of [handlers].flat()) {
    if (typeof handler === 'function') result = attempt(() => handler.apply(page.instance, values))
    if (result instanceof Promise) result = result.catch(registry.tellFailure)
  }
  return result
}

function show(page: Page) {
  if (page.shown || !page.instance) return
  page.shown = true
  call(page, 'onShow')
  tell(page, 'show')
}

function hide(page: Page) {
  if (!page.shown) return
  page.shown = false
  call(page, 'onHide')
  tell(page, 'hide')
}

function sleep(page: Page) {
  hide(page)
  page.visible = false
  sleepingTabs.push(page)
}

function leave(page: Page, moves = false) {
  hide(page)
  call(page, 'onUnload')
  tell(page, 'end')
  if (moves && page.animation !== 'none') {
    page.moving = 'out'
    leaving.push(page)
  }
}

/** Updates visibility, rendering and the browser's URL after each change of the stack. */
function settle() {
  const top = currentPage()
  if (!top.shown) stopWaiting()
  stack.forEach((page) => page !== top && hide(page))
  show(top)
  arrange()
  void matchHistory()
}

function arrange() {
  let covered = false
  for (const page of [...stack].reverse()) {
    page.visible = !covered
    if (!page.options.transparent && !page.moving) covered = true
  }
  const { landscape, bright = null, accent = null, textSize = null } = currentPage().options
  const root = document.documentElement
  root.classList.toggle('landscape', Boolean(landscape))
  // Dialogs above the pages use the colours and the text size of the top page.
  root.style.setProperty('--bright', bright)
  root.style.setProperty('--accent', accent)
  root.style.setProperty('--page-text-size', textSize)
}

/** Forwards the app's own show and hide events to the top page. */
export function appShown() {
  if (currentPage()) show(currentPage())
}
export function appHidden() {
  if (currentPage()) hide(currentPage())
}
