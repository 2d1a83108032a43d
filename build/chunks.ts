import { readdirSync } from 'node:fs'
import type { Rolldown } from 'vite'
import { planets } from '../src/components/home/planets.ts'

type Context = Parameters<Rolldown.CodeSplittingNameFunction>[1]

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => `${folder}/${file}`)
const FIRST_SCREENS = ['src/pages/fanye.vue', 'src/pages/tabbar/home.vue']
const tabs = () => filesIn('src/pages/tabbar')
const firstPages = () => planets().map(({ url }) => `src/${url}/index.vue`)
const allPages = () =>
  filesIn('src').filter((file) => /^src\/pages.*\.vue$/.test(file) && !file.includes('/components/'))

/** Modules above this size, in characters, get their own chunk, and so do the pages that need them. */
const LARGE = 30_000

/** Returns these files and everything that they import statically. */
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
 * Groups small modules into chunks by when users need them. On mobile connections, hundreds of requests would take
 * longer than their content. No chunk depends on one that is needed later.
 */
function plan(context: Context) {
  const elsewhere = neededBy(
    filesIn('hybrid').filter((file) => file.endsWith('.html')),
    context,
  )
  const start = neededBy(['index.html', 'src/pages/package.ts', ...FIRST_SCREENS], context)
  const first = neededBy([...tabs(), ...firstPages()], context)

  /** For each module, the folders of pages that use it, such as "pages-vq-worker". */
  const users = new Map<string, Set<string>>()
  for (const page of allPages()) {
    const folder = page.split('/').slice(1, 3).join('-')
    const needed = [...neededBy([page], context)].filter((id) => !start.has(id) && !first.has(id))
    if (needed.some((id) => context.getModuleInfo(id)!.code!.length > LARGE)) continue
    for (const id of needed) users.set(id, (users.get(id) ?? new Set()).add(folder))
  }

  return (id: string) => {
    if (elsewhere.has(id) || /\/(index\.html|src\/main\.ts)$/.test(id)) return
    if (start.has(id)) return 'shared-start'
    const [, miniApp] = /\/src\/(pages[\w-]*)\//.exec(id) ?? []
    if (first.has(id)) return `shared-${miniApp ?? 'first'}`
    const folders = [...(users.get(id) ?? [])]
    if (folders.length < 2) return folders[0]
    return `shared-${miniApp ? `${miniApp}-further` : 'further'}`
  }
}

let planned: ReturnType<typeof plan> | undefined
export const chunks: Rolldown.CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [{ name: (id, context) => (planned ??= plan(context))(id) }],
}

/** Shared chunks have stable names without hashes. An import map in the page leads to the current files. */
export const stableNames = { include: /^(shared-.*|package)$/ }
