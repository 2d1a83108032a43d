/*
 * Reads the .ts and .vue files under src, backend and records as text, leaving out tests, and
 * looks up each path that PAGE finds in the registry. A failure lists every unknown path with its
 * file.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { registry } from './pages'

/** Matches paths of pages. They must be complete, except in `startsWith`. */
const PAGE = /(?<!startsWith\()['"`](\/pages[\w-]*\/(?!static\/)[^\s'"`?]*)/g

test('all pages that are named in the app or a backend exist', () => {
  const files = ['src', 'backend', 'records'].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => `${folder}/${file}`),
  )
  const misspelt = files
    .filter((file) => /(?<!\.test)\.(ts|vue)$/.test(file))
    .flatMap((file) => Array.from(readFileSync(file, 'utf8').matchAll(PAGE), ([, path]) => ({ file, path })))
    .filter(({ path }) => !registry.pages.has(path))
  expect(misspelt).toEqual([])
})
