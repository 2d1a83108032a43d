import type { Tablet } from 'contract/kvr/ancestral'

/** Returns one row of memorial tablets for each generation, oldest first. */
export function generationsOf(tablets: Tablet[]): Tablet[][] {
  const rows: Tablet[][] = Array.from({ length: Number(tablets.at(-1)?.seniority ?? 0) }, () => [])
  for (const tablet of tablets) rows[Number(tablet.seniority) - 1]?.push(tablet)
  return rows
}

/** Returns the ids of a person's memorial tablet and those of all descendants. */
export function lineageOf(tablets: Tablet[], id: string): Set<string> {
  const lineage = new Set([id])
  for (const tablet of tablets) if (lineage.has(String(tablet.elderId))) lineage.add(tablet.id)
  return lineage
}

/** Tablets with this many memorial days or more aren't highlighted on them. */
const MANY_DAYS = 10
/** Whether the tablet is highlighted because today is one of the person's memorial days. */
export function isRemembered({ jst }: Tablet, today = new Date()): boolean {
  const days = (jst?.ji_si_days ?? '').split(',').filter(Boolean)
  const todayText = [today.getFullYear(), today.getMonth() + 1, today.getDate()].join()
  const isToday = (day: string) => day.split('-').map(Number).join() === todayText
  return days.length < MANY_DAYS && Number(jst?.bright ?? 0) === 0 && days.some(isToday)
}

/** Returns font size and spacing in px. Longer names get smaller characters. */
export function letteringOf({ length }: string, windowHeight: number) {
  const tablet = windowHeight * 0.13
  if (length <= 3) return { size: tablet / 6, space: 4 }
  if (length === 4) return { size: tablet / 7.5, space: tablet / 45 }
  return { size: tablet / 8.5, space: 0 }
}
