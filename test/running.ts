/**
 * Keeps promises in a shared set until they settle.
 */
export const pendingWork = new Set<Promise<unknown>>()

export function trackWork<T>(work: Promise<T>): Promise<T> {
  pendingWork.add(work)
  const end = () => void pendingWork.delete(work)
  // `finally` would return a second promise that rejects unhandled.
  work.then(end, end)
  return work
}
