import { ref, shallowRef } from 'vue'
import type { Text, Texts } from '@/locales'
import { storage } from '@/platform/storage'

type Subjects = typeof import('@/locales')
type KeysOf<Node> = {
  [Name in keyof Node & string]: Node[Name] extends Text ? Name : `${Name}.${KeysOf<Node[Name]>}`
}[keyof Node & string]

/** The place of each language in a text. */
const languages = { zh: 0, ft: 1, en: 2 }
type Language = keyof typeof languages

const locale = ref<Language>('zh')
const subjects = shallowRef<Subjects>()
let loading: Promise<unknown> | undefined

export const i18n = {
  get locale() {
    return locale.value
  },
  set locale(language: Language) {
    locale.value = language
  },
}

/** Only the family-roots pages are translated, so the texts come with the first one that is asked for. */
const load = () =>
  import('@/locales').then(
    (texts) => (subjects.value = texts),
    () => (loading = undefined),
  )

/** The text in the present language: `culture.name` is the `name` of `src/locales/culture.ts`. */
export function t(key: KeysOf<Subjects>): string {
  if (!subjects.value) {
    loading ??= load()
    return ''
  }
  const text = key
    .split('.')
    .reduce<Texts[string] | undefined>((node, part) => (Array.isArray(node) ? undefined : node?.[part]), subjects.value)
  return Array.isArray(text) ? text[languages[locale.value]] : key
}

const charsets: Record<string, Language> = { Chiness: 'zh', Traditional: 'ft', English: 'en' }
/** By the name that the family-roots backend has for it. */
export const languageOf = (charset?: string): Language => charsets[charset ?? ''] ?? 'zh'

export function startTranslator() {
  i18n.locale = storage.get<Language>('lang') || 'zh'
}
