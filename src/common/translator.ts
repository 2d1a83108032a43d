import { reactive } from 'vue'
import zh from '@/locales/zh.json'
import { storage } from '@/platform/storage'

export type Language = 'zh' | 'ft' | 'en'
type Table = { [name: string]: string | Table }

/** The other tables come with the first screen that is shown in them. */
const loaders = { ft: () => import('@/locales/ft.json'), en: () => import('@/locales/en.json') }
const tables: Partial<Record<Language, Table>> = reactive({ zh })
const state = reactive({ locale: 'zh' as Language })

export const i18n = {
  get locale() {
    return state.locale
  },
  set locale(language: Language) {
    state.locale = language
    if (language === 'zh' || tables[language]) return
    void loaders[language]().then((table) => (tables[language] = table.default))
  },
}

/** The text under a dotted key in the present language; a key without a text shows itself. */
export function t(key: string): string {
  const text = key
    .split('.')
    .reduce<string | Table | undefined>(
      (node, part) => (typeof node === 'object' ? node[part] : undefined),
      tables[state.locale] ?? tables.zh,
    )
  return typeof text === 'string' ? text : key
}

export function startTranslator() {
  i18n.locale = storage.get<Language>('lang') || 'zh'
}
