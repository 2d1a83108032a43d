/** Pending requests and cryptographic operations that tests have to wait for. */
export const running = new Set<Promise<unknown>>()

export function follow<T>(work: Promise<T>): Promise<T> {
  running.add(work)
  const end = () => void running.delete(work)
  work.then(end, end)
  return work
}
