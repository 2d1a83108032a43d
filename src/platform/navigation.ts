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
import { urlOf, normalizedQuery, parseQuery, type PageUrl, type QueryArgument, type Query } from './page-urls'
import { overlays } from './overlays'
import { cancelLoading, toast, withLoading } from './dialogs'
import { syncHistory, restartAt, startHistory } from './history'
import { isOnline } from './connection'
import { loadPullRefresh } from './pull-refresh'
import { hasPrivacyConsent } from './runtime'

/** By default, a page is opaque, in portrait and can be scrolled. */
export interface PageOptions {
  /** Read by screen readers if the page shows no title. */
  name?: string
  /** Whether the page is a tab. Tabs stay open while another one is shown. */
  isTabBar?: boolean
  /** Whether going back from this page closes the app. */
  isQuit?: boolean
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

export interface Page<PageQuery = Query> {
  id: number
  route: string
  query: PageQuery
  options: PageOptions
  component: Component
  instance?: ComponentPublicInstance
  isShown: boolean
  /** Whether any part of the page can be seen, for example below a transparent one. */
  isVisible: boolean
  moving: 'in' | 'out' | ''
  animation: Animation
  duration: number
  isRefreshing: boolean
  /** The colour of the status bar, if the page has changed it. */
  statusBar?: string
  /** Listeners that a component adds are removed with it. `onEnd` listeners are called before that. */
  onShow(listener: Listener): void
  onHide(listener: Listener): void
  onEnd(listener: Listener): void
  /** Called before going back. Returns true to stay on the page. */
  onBack(listener: () => boolean): void
}
type Listener = () => void

type Kind = 'navigateTo' | 'redirectTo' | 'reLaunch' | 'switchTab'
export interface Target {
  kind: Kind
  url: string
  path: string
}
type Interceptor = (to: Target) => boolean | void

export interface Registry {
  pages: Map<string, PageOptions>
  load(path: string): Promise<Component>
  entry: string
  /** Returns the page to which the back button leads if no other page is open. */
  parentOf(route: string): string
  showError(error: unknown): void
}

let registry: Registry
let nextId = 1
const interceptors: Interceptor[] = []
const openingUrls = new Set<string>()
const stack = shallowReactive<Page[]>([])
const hiddenTabs = shallowReactive<Page[]>([])
const closingPages = shallowReactive<Page[]>([])

/** All rendered pages, from bottom to top. */
export const renderedPages = () => [...hiddenTabs, ...stack, ...closingPages].sort((a, b) => a.id - b.id)
export const pageStack = (): readonly Page[] => stack
export const currentPage = <PageQuery = Query>() => stack[stack.length - 1] as Page<PageQuery>

/** Calls `interceptor` before a page opens. If it returns false, the page stays closed. */
export function intercept(interceptor: Interceptor) {
  interceptors.push(interceptor)
}

export function startNavigation(pages: Registry) {
  registry = pages
  return startHistory({ stack, topOverlay, goBack, openFirst: openStartPage, visit: openFromOutside })
}

async function openStartPage(url: string, queryObjects?: Query) {
  if (url && hasPrivacyConsent() && (await open('reLaunch', url, queryObjects))) return
  await open('reLaunch', registry.entry)
  if (url && !hasPrivacyConsent()) void openFromOutside(url, queryObjects)
}

/**
 * Opens a URL that doesn't come from the app itself, such as a typed one. At the first start, waits until the user has
 * answered the question about the privacy policy.
 */
async function openFromOutside(url: string, queryObjects?: Query) {
  const isTab = registry.pages.get(url.split('?')[0])?.isTabBar
  const entry = currentPage().route === registry.entry ? currentPage() : undefined
  if (entry && !hasPrivacyConsent()) entry.onEnd(() => setTimeout(() => void openFromOutside(url, queryObjects)))
  // Replaces the start page, which would otherwise close the new page when it ends.
  else await open(isTab ? 'switchTab' : entry ? 'redirectTo' : 'navigateTo', url, queryObjects)
}

/**
 * Opens a page above the current one. Returns false if it doesn't open. Objects in the query don't become part of the
 * URL.
 */
export function navigateTo<Url extends string>(url: PageUrl<Url>, ...how: [...QueryArgument<Url>, motion?: Motion]) {
  const [query, { animation, duration = 300 } = {}] = how as unknown as [Query?, Motion?]
  return open('navigateTo', url, query, animation, duration)
}
export const redirectTo = <Url extends string>(url: PageUrl<Url>, ...[query]: QueryArgument<Url>) =>
  open('redirectTo', url, query)
export const reLaunch = <Url extends string>(url: PageUrl<Url>, ...[query]: QueryArgument<Url>) =>
  open('reLaunch', url, query)
export const switchTab = (url: string) => open('switchTab', url)

let isNavigationOff = false
/**
 * Runs `work` without letting it open or close pages, up to its first `await`. For code of pages that the user has
 * left.
 */
export function withoutNavigation<Result>(work: () => Result): Result {
  isNavigationOff = true
  try {
    return work()
  } finally {
    isNavigationOff = false
  }
}

/** How often the app has gone back or changed the tab. */
let navigationCount = 0
/** Closes the top pages. If only one is open, opens its parent page instead, except on tabs. */
export function navigateBack(delta = 1, animated = true) {
  if (isNavigationOff) return
  navigationCount++
  if (stack.length === 1) {
    const parent = registry.parentOf(stack[0].route)
    const isTab = registry.pages.get(parent)?.isTabBar
    if (!stack[0].options.isTabBar) void open(isTab ? 'switchTab' : 'redirectTo', parent)
    return
  }
  const count = Math.min(delta, stack.length - 1)
  const [top] = stack.splice(stack.length - 1, 1)
  const pagesBelow = stack.splice(stack.length - count + 1)
  endPage(top, animated)
  pagesBelow.forEach((page) => endPage(page))
  updatePages()
}

export function closePage(page: Page) {
  if (page === currentPage()) return navigateBack()
  const index = stack.indexOf(page)
  if (index < 0) return
  stack.splice(index, 1)
  endPage(page)
  updatePages()
}

/** Returns the overlay that the back button closes instead of the page, if one is open. */
export const topOverlay = () => overlays.findLast(({ page }) => [undefined, currentPage()].includes(page()))

export const systemBack = () => goBack(true)
function goBack(animated: boolean) {
  const page = currentPage()
  if (page && !preventsBack(page)) navigateBack(1, animated)
}
const preventsBack = (page: Page) =>
  callHook(page, 'onBackPress') === true ||
  [...pageListeners.get(page)!.back].some((listener) => runSafely(listener) === true)

async function open(
  kind: Kind,
  url: string,
  query: Query = {},
  animation?: Animation,
  duration = 300,
): Promise<boolean> {
  const [path, text = ''] = url.split(/\?(.*)/s)
  const options = registry.pages.get(path)
  if (isNavigationOff || !options || (kind === 'switchTab' && !options.isTabBar)) return false
  // The start page is always allowed, so that there is something to show.
  const isStart = !stack.length && path === registry.entry
  if (!isStart && interceptors.some((interceptor) => interceptor({ kind, url, path }) === false)) return false

  if (kind === 'switchTab') navigationCount++
  const from = currentPage()
  const countAtStart = navigationCount
  let isCancelled = false
  /** The user may have gone elsewhere while the page's code was loading. */
  const isWanted = () =>
    !isCancelled && (kind !== 'navigateTo' || countAtStart === navigationCount || stack.includes(from))
  const openingKey = kind + urlOf(path, text, query)
  if (kind === 'navigateTo' && openingUrls.has(openingKey)) return false
  // Ignores the same URL until 500 ms after loading, so that a double tap doesn't open the page twice.
  openingUrls.add(openingKey)
  const load = () => withTimeout(Promise.all([registry.load(path), options.pullDown && loadPullRefresh()]))
  const code = load().catch(() => (isWanted() ? handleMissingCode(load, urlOf(path, text, query), query) : undefined))
  function cancel() {
    isCancelled = true
    openingUrls.delete(openingKey)
  }
  const component = await (stack.length ? withLoading(code, cancel) : code)
    .then((parts) => parts?.[0])
    .finally(() => setTimeout(() => openingUrls.delete(openingKey), 500))
  if (!component || !isWanted()) return false

  const openTab = kind === 'switchTab' && [...stack, ...hiddenTabs].find((page) => page.route === path)
  const page = openTab || createPage(path, options, { ...parseQuery(text), ...normalizedQuery(query) }, component)
  const top = currentPage()
  if (page === top) return true
  if (kind === 'navigateTo') {
    page.animation = animation ?? options.animation ?? 'slide'
    page.duration = duration
    if (page.animation !== 'none') page.moving = 'in'
  } else {
    const closed = kind === 'redirectTo' ? stack.splice(-1) : stack.splice(0)
    for (const old of closed) {
      if (kind === 'switchTab' && old.options.isTabBar) hideTab(old)
      else endPage(old)
    }
    if (kind === 'reLaunch') hiddenTabs.splice(0).forEach((old) => endPage(old))
    if (openTab) hiddenTabs.splice(hiddenTabs.indexOf(openTab), 1)
  }
  stack.push(page)
  updatePages()
  await nextTick()
  return true
}

const LOAD_TIMEOUT_MS = 10_000
/** Rejects with `undefined` after the time limit. */
const withTimeout = <T>(code: Promise<T>) =>
  Promise.race([code, new Promise<never>((_, fail) => setTimeout(fail, LOAD_TIMEOUT_MS))])

/** Called if a page's code couldn't be loaded, for example because an update has removed it. */
async function handleMissingCode<T>(load: () => Promise<T>, url: string, queryObjects: Query): Promise<T | undefined> {
  // No other page is open yet, so src/first.ts shows the error and restarts the app.
  const isStart = stack.every(({ route }) => route === registry.entry)
  if (isStart) return new Promise(() => window.dispatchEvent(new Event('stranded')))
  let isGone = false
  if (await isOnline()) {
    try {
      return await load()
    } catch (error) {
      // After a timeout, `error` is `undefined`, and the code may still exist.
      isGone = Boolean(error) && (await isOnline())
    }
  }
  if (!isGone) {
    toast('网络异常，请重试')
    return
  }
  restartAt(url, queryObjects)
}

function createPage(route: string, options: PageOptions, query: Query, component: Component): Page {
  const listeners: PageListeners = { show: new Set(), hide: new Set(), end: new Set(), back: new Set() }
  const page: Page = reactive({
    id: nextId++,
    route,
    query: markRaw(query),
    options,
    component: markRaw(component),
    isShown: false,
    isVisible: true,
    moving: '' as const,
    animation: 'none' as const,
    duration: 0,
    isRefreshing: false,
    onShow: listenerAdder(listeners.show),
    onHide: listenerAdder(listeners.hide),
    onBack: listenerAdder(listeners.back),
    onEnd(listener: Listener) {
      const end = () => void (listeners.end.delete(end) && listener())
      listeners.end.add(end)
      if (getCurrentScope()) onScopeDispose(end)
    },
  })
  pageListeners.set(page, listeners)
  return page
}
interface PageListeners {
  show: Set<Listener>
  hide: Set<Listener>
  end: Set<Listener>
  back: Set<() => boolean>
}
const pageListeners = new WeakMap<Page, PageListeners>()
const listenerAdder =
  <Callback>(listeners: Set<Callback>) =>
  (listener: Callback) => {
    listeners.add(listener)
    if (getCurrentScope()) onScopeDispose(() => listeners.delete(listener))
  }
const notifyListeners = (page: Page, event: 'show' | 'hide' | 'end') =>
  pageListeners.get(page)![event].forEach((listener) => runSafely(listener))

/** An error in a listener doesn't affect the others or the navigation. */
function runSafely<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch (fault) {
    reportError(fault)
  }
}

/** Called before the page's component is mounted. */
export function pageCreated(page: Page, instance: ComponentPublicInstance) {
  page.instance = markRaw(instance)
  callHook(page, 'onLoad', page.query)
}
export function pageMounted(page: Page) {
  if (page === currentPage()) show(page)
}
export async function refreshPage(page: Page) {
  page.isRefreshing = true
  await callHook(page, 'onPullDownRefresh')
  page.isRefreshing = false
}
export function pageAnimated(page: Page) {
  if (page.moving === 'out') closingPages.splice(closingPages.indexOf(page), 1)
  page.moving = ''
  updateVisibility()
}

export function callHook(page: Page, hook: Hook, ...values: unknown[]): unknown {
  const handlers = (page.instance?.$options as Record<string, unknown> | undefined)?.[hook]
  let result: unknown
  for (const handler of [handlers].flat()) {
    if (typeof handler === 'function') result = runSafely(() => handler.apply(page.instance, values))
    if (result instanceof Promise) result = result.catch(registry.showError)
  }
  return result
}

function show(page: Page) {
  if (page.isShown || !page.instance) return
  page.isShown = true
  callHook(page, 'onShow')
  notifyListeners(page, 'show')
}

function hide(page: Page) {
  if (!page.isShown) return
  page.isShown = false
  callHook(page, 'onHide')
  notifyListeners(page, 'hide')
}

function hideTab(page: Page) {
  hide(page)
  page.isVisible = false
  hiddenTabs.push(page)
}

function endPage(page: Page, isAnimated = false) {
  hide(page)
  callHook(page, 'onUnload')
  notifyListeners(page, 'end')
  if (isAnimated && page.animation !== 'none') {
    page.moving = 'out'
    closingPages.push(page)
  }
}

function updatePages() {
  const top = currentPage()
  if (!top.isShown) cancelLoading()
  stack.forEach((page) => page !== top && hide(page))
  show(top)
  updateVisibility()
  void syncHistory()
}

function updateVisibility() {
  let isCovered = false
  for (const page of [...stack].reverse()) {
    page.isVisible = !isCovered
    if (!page.options.transparent && !page.moving) isCovered = true
  }
  const { landscape, bright = null, accent = null, textSize = null } = currentPage().options
  const root = document.documentElement
  root.classList.toggle('landscape', Boolean(landscape))
  // Dialogs above the pages use the colours and the text size of the top page.
  root.style.setProperty('--bright', bright)
  root.style.setProperty('--accent', accent)
  root.style.setProperty('--page-text-size', textSize)
}

export function showTopPage() {
  if (currentPage()) show(currentPage())
}
export function hideTopPage() {
  if (currentPage()) hide(currentPage())
}
