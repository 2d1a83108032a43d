import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfigWithVueTs, vueTsConfigs } from '@vue/eslint-config-typescript'

/** Imports point one way: pages, components, common with store and utils, platform. */
const keepOut = (files, ...group) => ({
  files,
  ignores: ['**/*.test.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group, message: 'Imports point one way.' }] }] },
})
/** What the backends share, from the bottom up. */
const layers = [['store'], ['request'], ['time', 'place', 'text'], ['phone'], ['person', 'money', 'talk']]
const keepUpperOut = (folders, at) => {
  const upper = layers.slice(at + 1).flat()
  return keepOut(
    folders.map((name) => `backend/{shared/,}${name}/**`),
    ...upper.flatMap((name) => [`**/${name}`, `**/${name}/*`]),
  )
}

export default defineConfigWithVueTs(
  { ignores: ['dist', 'data', 'public'] },
  vue.configs['flat/recommended'],
  vueTsConfigs.recommended,
  prettier,
  {
    rules: {
      // Pages and blocks keep the names by which the app calls them ("home", "navbar").
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      // Each tap counts (build/guard-taps.ts).
      'vue/valid-v-on': ['error', { modifiers: ['each'] }],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'ObjectExpression > SpreadElement > ObjectExpression',
          message: 'Write fields plainly: nobody checks the names of spread ones.',
        },
        {
          selector: "CallExpression[callee.property.name='assign'] > ThisExpression",
          message: 'Set fields one by one: nobody checks the names of assigned ones.',
        },
      ],
      'vue/no-restricted-html-elements': ['error', { element: 'main', message: 'The pages stand in the only one.' }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  keepOut(['src/**'], '@/pages/*', '@/pages-*', '**/backend/**'),
  keepOut(['src/{common,store,utils}/**'], '@/pages/*', '@/pages-*', '@/components/*', '**/backend/**'),
  keepOut(['src/platform/**'], '@/*'),
  ...layers.slice(0, -1).map(keepUpperOut),
)
