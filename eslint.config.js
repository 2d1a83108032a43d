import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfigWithVueTs, vueTsConfigs } from '@vue/eslint-config-typescript'

/** Forbids `files` to import modules that match `group`, except in tests. */
const keepOut = (files, message, ...group) => ({
  files,
  ignores: ['**/*.test.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group, message }] }] },
})
const PAGES = ['**/pages/**', '**/pages-*/**']
const COMPONENTS = ['**/components', '**/components/**']
const BACKEND = '**/backend/**'
/** Layers of the backends' shared code, from bottom to top. */
const layers = [['store'], ['request'], ['time', 'place', 'text'], ['phone'], ['person', 'money', 'talk']]
const keepUpperOut = (folders, at) => {
  const upper = layers.slice(at + 1).flat()
  return keepOut(
    folders.map((name) => `backend/{shared/,}${name}/**`),
    'Imports must not point to a higher layer (docs/backends.md): move shared code to the lower one.',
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
      // Names of pages and components may be single words, such as "home" and "navbar".
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      // `@click.each` lets each tap count (build/guard-taps.ts).
      'vue/valid-v-on': ['error', { modifiers: ['each'] }],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'ObjectExpression > SpreadElement > ObjectExpression',
          message: "List the fields directly: TypeScript doesn't check the names of spread ones.",
        },
        {
          selector: "CallExpression[callee.property.name='assign'] > ThisExpression",
          message: "Set the fields one by one: TypeScript doesn't check the names in Object.assign.",
        },
      ],
      // Forbids `<script setup>`: build/component-types.cjs only understands `defineComponent`.
      'vue/component-api-style': ['error', ['options', 'composition']],
      'vue/no-restricted-html-elements': [
        'error',
        { element: 'main', message: 'The app already has a main element around all pages.' },
      ],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  keepOut(
    ['src/**'],
    'Code for several mini-apps belongs in src/components or src/common, and code for app and backends in records.',
    ...PAGES,
    BACKEND,
  ),
  keepOut(
    ['src/{common,store,utils}/**'],
    'Pages and components import this folder, never the other way round: move shared code here.',
    ...PAGES,
    ...COMPONENTS,
    BACKEND,
  ),
  keepOut(
    ['src/platform/**'],
    'The platform imports nothing of Novaru: pass it in, or move it to src/platform.',
    '@/*',
    '../*',
  ),
  ...layers.slice(0, -1).map(keepUpperOut),
)
