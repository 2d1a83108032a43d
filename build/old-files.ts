import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const MAX_AGE_MS = 14 * 24 * 3600_000
/** File that lists unused files, each with the time of the first build that no longer needed it. */
const LIST = 'old-files.json'

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => statSync(`${folder}/${file}`).isFile())

/** Keeps the files of earlier builds for two weeks, so that open apps can still load their chunks. */
export const oldFiles = (): Plugin => ({
  name: 'old-files',
  apply: 'build',
  config: () => ({ build: { emptyOutDir: false } }),
  writeBundle({ dir }, bundle) {
    const list = `${dir}/${LIST}`
    const since: Record<string, number> = existsSync(list) ? JSON.parse(readFileSync(list, 'utf8')) : {}
    const current = new Set([LIST, ...Object.keys(bundle), ...filesIn('public')])
    const old = filesIn(dir!).filter((file) => !current.has(file))
    const keptFiles = old.filter((file) => Date.now() - (since[file] ?? Date.now()) < MAX_AGE_MS)
    old.filter((file) => !keptFiles.includes(file)).forEach((file) => rmSync(`${dir}/${file}`))
    writeFileSync(list, JSON.stringify(Object.fromEntries(keptFiles.map((file) => [file, since[file] ?? Date.now()]))))
  },
})
