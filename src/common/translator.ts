import { ref, shallowReactive } from 'vue'
import { storage } from '@/platform/storage'

type Language = 'zh' | 'ft' | 'en'
type Table = { [name: string]: string | Table }

/** Only the family-roots pages are translated, so each table comes with the first text that is asked of it. */
const loaders: Record<Language, () => Promise<{ default: Table }>> = {
  zh: () => import('@/locales/zh.json'),
  ft: () => import('@/locales/ft.json'),
  en: () => import('@/locales/en.json'),
}
const tables = shallowReactive<Partial<Record<Language, Table>>>({})
const loading = new Set<Language>()
const locale = ref<Language>('zh')

export const i18n = {
  get locale() {
    return locale.value
  },
  set locale(language: Language) {
    locale.value = language
  },
}

function load(language: Language) {
  if (loading.has(language)) return
  loading.add(language)
  loaders[language]().then(
    (table) => (tables[language] = table.default),
    () => loading.delete(language),
  )
}

/** The text under a dotted key in the present language; a key without a text shows itself. */
export function t(key: string): string {
  const language = locale.value
  if (!tables[language]) load(language)
  // Until the new words are there, a screen keeps the ones that it has.
  const table = tables[language] ?? tables.zh
  if (!table) return ''
  const text = key
    .split('.')
    .reduce<string | Table | undefined>((node, part) => (typeof node === 'object' ? node[part] : undefined), table)
  return typeof text === 'string' ? text : key
}

export function startTranslator() {
  i18n.locale = storage.get<Language>('lang') || 'zh'
}
