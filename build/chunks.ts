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

/** Pages aren't grouped into chunks if they need a module with more characters than this. */
const MAX_GROUPED_LENGTH = 30_000

function importsOf(files: string[], context: Context) {
  const modules = new Set<string>()
  function add(id: string) {
    const file = !modules.has(id) && context.getModuleInfo(id)
    if (!file) return
    modules.add(id)
    file.importedIds.forEach(add)
  }
  files.forEach((file) => add(`${process.cwd()}/${file}`))
  return modules
}

/**
 * Groups modules that users need at the same time, as phones load a few large files faster than hundreds of small ones.
 * A chunk mustn't depend on one that is needed later.
 */
function chunkNames(context: Context) {
  const hybridModules = importsOf(
    filesIn('hybrid').filter((file) => file.endsWith('.html')),
    context,
  )
  const startModules = importsOf(['index.html', 'src/pages/package.ts', ...FIRST_SCREENS], context)
  const firstPageModules = importsOf([...tabs(), ...firstPages()], context)

  /** For each module, the folders of pages that use it, such as "pages-vq-worker". */
  const foldersByModule = new Map<string, Set<string>>()
  for (const page of allPages()) {
    const folder = page.split('/').slice(1, 3).join('-')
    const modules = [...importsOf([page], context)].filter((id) => !startModules.has(id) && !firstPageModules.has(id))
    if (modules.some((id) => context.getModuleInfo(id)!.code!.length > MAX_GROUPED_LENGTH)) continue
    for (const id of modules) foldersByModule.set(id, (foldersByModule.get(id) ?? new Set()).add(folder))
  }

  return (id: string) => {
    if (hybridModules.has(id) || /\/(index\.html|src\/main\.ts)$/.test(id)) return
    if (startModules.has(id)) return 'shared-start'
    const [, miniApp] = /\/src\/(pages[\w-]*)\//.exec(id) ?? []
    if (firstPageModules.has(id)) return `shared-${miniApp ?? 'first'}`
    const folders = [...(foldersByModule.get(id) ?? [])]
    if (folders.length < 2) return folders[0]
    return `shared-${miniApp ? `${miniApp}-further` : 'further'}`
  }
}

let nameOfModule: ReturnType<typeof chunkNames> | undefined
export const chunks: Rolldown.CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [{ name: (id, context) => (nameOfModule ??= chunkNames(context))(id) }],
}

/** Chunks that others import by a fixed name, so that a change in one doesn't change the others. */
export const stableNames = { include: /^(shared-.*|package)$/ }
