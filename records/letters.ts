const order = new Intl.Collator('zh-CN-u-co-pinyin')
const LETTERS = 'ABCDEFGHJKLMNOPQRSTWXYZ'
/** For each letter, the first character whose pronunciation starts with it, in the order of a Chinese dictionary. */
const FIRST_CHARACTERS = '阿八擦搭蛾发噶哈击喀垃妈拿哦啪期然撒塌挖昔压匝'
/** Beginnings of names that `FIRST_CHARACTERS` would sort under a wrong letter, with the right one. */
const EXCEPTIONS: Record<string, string> = { 曾: 'Z', 重庆: 'C', 厦门: 'X', 长沙: 'C', 长春: 'C', 长治: 'C' }

/** Returns the initial letter of a name, or "#" if it has none. */
export function letterOf(name: string): string {
  const known = Object.keys(EXCEPTIONS).find((start) => name.startsWith(start))
  if (known) return EXCEPTIONS[known]
  if (/^[a-z]/i.test(name)) return name[0].toUpperCase()
  const index = [...FIRST_CHARACTERS].findLastIndex((first) => order.compare(name.charAt(0), first) >= 0)
  return /^\p{Script=Han}/u.test(name) ? (LETTERS[index] ?? 'A') : '#'
}
