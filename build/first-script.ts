import { build, type Plugin, type Rolldown } from 'vite'

/** Adds a script to the app's page that runs before the app's other code. */
export const firstScript = (): Plugin => ({
  name: 'first-script',
  transformIndexHtml: {
    order: 'pre',
    async handler(_, { path }) {
      if (path !== '/index.html') return
      const rolldownOptions = { input: 'src/first.ts', output: { format: 'iife' } } as const
      const built = await build({ configFile: false, logLevel: 'warn', build: { write: false, rolldownOptions } })
      const [{ code }] = (built as Rolldown.RolldownOutput).output
      return [{ tag: 'script', children: code.trim(), injectTo: 'head' }]
    },
  },
})
