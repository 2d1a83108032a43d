const isScroller = (element: Element) => /auto|scroll/.test(getComputedStyle(element).overflowY)

function scrollerOf(element: Element): Element | null {
  let node = element.parentElement
  while (node && !isScroller(node)) node = node.parentElement
  return node
}

/** Returns a function that reports when an element comes within `margin` of the visible area, and when it leaves. */
export function nearWatch(margin: string) {
  const hearers = new WeakMap<Element, (near: boolean) => void>()
  const observers = new WeakMap<object, IntersectionObserver>()
  const observerOf = (element: Element) => {
    const root = scrollerOf(element)
    const known = observers.get(root ?? hearers)
    if (known) return known
    const observer = new IntersectionObserver(
      (entries) => entries.forEach(({ target, isIntersecting }) => hearers.get(target)?.(isIntersecting)),
      { root, rootMargin: `${margin} 0px` },
    )
    observers.set(root ?? hearers, observer)
    return observer
  }
  /** Watching an element again reports its current state. Returns a function that stops it. */
  return function watch(element: Element, heard: (near: boolean) => void): () => void {
    const observer = observerOf(element)
    hearers.set(element, heard)
    observer.unobserve(element)
    observer.observe(element)
    return () => observer.unobserve(element)
  }
}
