const isScroller = (element: Element) => /auto|scroll/.test(getComputedStyle(element).overflowY)

function scrollerOf(element: Element): Element | null {
  let node = element.parentElement
  while (node && !isScroller(node)) node = node.parentElement
  return node
}

/** Returns a function that reports when an element comes within `margin` of the visible area, and when it leaves. */
export function createNearWatcher(margin: string) {
  const listeners = new WeakMap<Element, (near: boolean) => void>()
  const observers = new WeakMap<object, IntersectionObserver>()
  const observerOf = (element: Element) => {
    const root = scrollerOf(element)
    const existing = observers.get(root ?? listeners)
    if (existing) return existing
    const observer = new IntersectionObserver(
      (entries) => entries.forEach(({ target, isIntersecting }) => listeners.get(target)?.(isIntersecting)),
      { root, rootMargin: `${margin} 0px` },
    )
    observers.set(root ?? listeners, observer)
    return observer
  }
  /** Reports the current state, then each change. Returns a function that stops watching. */
  return function watch(element: Element, listener: (near: boolean) => void): () => void {
    const observer = observerOf(element)
    listeners.set(element, listener)
    observer.unobserve(element)
    observer.observe(element)
    return () => observer.unobserve(element)
  }
}
