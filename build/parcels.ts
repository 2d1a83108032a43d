import { readdirSync } from 'node:fs'
import type { Rolldown } from 'vite'
import { planets } from '../src/components/home/planets.ts'

type Context = Parameters<Rolldown.CodeSplittingNameFunction>[1]

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => `${folder}/${file}`)
const tabs = () => filesIn('src/pages/tabbar')
const firstPages = () => planets().map(({ url }) => `src/${url}/index.vue`)
const allPages = () =>
  filesIn('src').filter((file) => /^src\/pages.*\.vue$/.test(file) && !file.includes('/components/'))

/** What so many pages share is fetched once for all of them. */
const MANY = 6

/** All that these files need as they start, themselves included. */
function neededBy(files: string[], context: Context) {
  const needed = new Set<string>()
  function add(id: string) {
    const file = !needed.has(id) && context.getModuleInfo(id)
    if (!file) return
    needed.add(id)
    file.importedIds.forEach(add)
  }
  files.forEach((file) => add(`${process.cwd()}/${file}`))
  return needed
}

/**
 * Hundreds of small pieces that pages share would each have a way of their own: on a mobile line that takes longer than
 * what is in them. They travel together, in the order in which people need them, and no parcel needs a later one.
 */
function plan(context: Context) {
  const elsewhere = neededBy(
    filesIn('hybrid').filter((file) => file.endsWith('.html')),
    context,
  )
  const start = neededBy(['index.html'], context)
  const home = neededBy(['src/pages/package.ts', 'src/pages/fanye.vue', 'src/pages/tabbar/home.vue'], context)
  const first = neededBy([...tabs(), ...firstPages()], context)
  const uses = new Map<string, number>()
  for (const page of allPages()) for (const id of neededBy([page], context)) uses.set(id, (uses.get(id) ?? 0) + 1)
  const isElsewhere = (id: string) => elsewhere.has(id) || /\/(index\.html|src\/main\.ts)$/.test(id)
  const atStart = (id: string) => (start.has(id) && !isElsewhere(id) ? 'shared-start' : undefined)
  function later(id: string) {
    if (start.has(id) || elsewhere.has(id)) return
    if (home.has(id)) return 'shared-home'
    const [, miniApp] = /\/src\/(pages[\w-]*)\//.exec(id) ?? []
    if (first.has(id)) return `shared-${miniApp ?? 'first'}`
    if (!miniApp && uses.get(id)! >= MANY) return 'shared-further'
  }
  return { atStart, later }
}

let planned: ReturnType<typeof plan> | undefined
const planFor = (context: Context) => (planned ??= plan(context))
export const parcels: Rolldown.CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [
    { name: (id, context) => planFor(context).atStart(id) },
    { name: (id, context) => planFor(context).later(id), minShareCount: 2 },
  ],
}

/** What many files import is known to them by a name that stays, whatever changes in it: the page has a list of these. */
export const lastingNames = { include: /^(shared-.*|package)$/ }
