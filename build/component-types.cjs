const EXPORTED = '{} as typeof __VLS_export'

/**
 * Tells the type check and the editor what they don't find out by themselves: which slots a component has, and that
 * views use the shared blocks by their tags, as the build arranges it. `test/misspelt.vue` watches over it.
 */
module.exports = () => ({
  version: 2.2,
  order: 1,
  resolveEmbeddedCode(path, { script }, { id, content }) {
    if (!id.startsWith('script_')) return
    const exported = content.indexOf(EXPORTED)
    if (exported >= 0) {
      const slots = content.some((code) => code.includes('type __VLS_Slots')) ? '__VLS_Slots' : '{}'
      content[exported] = `{} as import('@/components/typing').WithSlots<typeof __VLS_export, ${slots}>`
    }
    const [, file] = /\/src\/components\/.*?([^/]+)\.vue$/.exec(path) ?? []
    if (!file) return
    const tag = file.replace(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())
    const type = script?.content.includes('export type Tag ') ? 'Tag' : `typeof import('./${file}.vue')['default']`
    content.push(`\ndeclare module 'vue' { interface GlobalComponents { ${tag}: ${type} } }\n`)
  },
})
