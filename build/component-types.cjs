const EXPORTED = '{} as typeof __VLS_export'
const FORM = /(\/\/ @vue-expect-error.*\s+)?mixins: \[recordFormMixin/

/**
 * Tells the type check and the editor what they don't find out by themselves: which slots a component has, what a form
 * must give its mixin, and that views use the shared blocks by their tags, as the build arranges it. `test/misspelt.vue`
 * watches over it. After a change here, delete node_modules/.cache.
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

    const form = FORM.exec(script?.content)
    if (form) {
      // What is missing is reported where the page names the mixin.
      const at = (text, code) => [code, 'script', form.index + form[0].indexOf(text), { verification: true }]
      if (form[1]) content.push('\n', at('//', '// @ts-expect-error'))
      content.push('\nexport const ', at('recordFormMixin', '__VLS_form'))
      content.push(
        `: import('@/components/form/recordFormMixin').FormPage<__VLS_page['form'], keyof __VLS_page['formRules']>`,
      )
      content.push(` = {} as __VLS_page\ntype __VLS_page = InstanceType<typeof __VLS_export>\n`)
    }

    const [, file] = /\/src\/components\/.*?([^/]+)\.vue$/.exec(path) ?? []
    if (!file) return
    const tag = file.replace(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())
    const type = script?.content.includes('export type Tag ') ? 'Tag' : `typeof import('./${file}.vue')['default']`
    content.push(`\ndeclare module 'vue' { interface GlobalComponents { ${tag}: ${type} } }\n`)
  },
})
