import { readdirSync } from 'node:fs'
import type { Picture } from '../shapes'

/** What is drawn under which path of the app. Each file here is a table of its own and is found by itself. */
export const names: Record<string, Picture> = {}
for (const file of readdirSync(import.meta.dirname).sort())
  if (file !== 'index.ts') Object.assign(names, (await import(`./${file}`)).default)
