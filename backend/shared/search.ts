/** Finds texts that hold every word of a search, in whatever order and case. */
export function lookingFor(search: unknown) {
  const words = String(search ?? '')
    .toLowerCase()
    .split(/\s+/)
    .filter(Boolean)
  return (...texts: string[]) => {
    const text = texts.join('\n').toLowerCase()
    return words.every((word) => text.includes(word))
  }
}
