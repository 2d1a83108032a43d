import { readdirSync } from 'node:fs'
import type { Picture } from '../shapes'

/** All icons by their path in the app. The files in this folder are loaded automatically. */
export const names: Record<string, Picture> = {}
for (const file of readdirSync(import.meta.dirname).sort())
  if (file !== 'index.ts') Object.assign(names, (await import(`./${file}`)).default)
