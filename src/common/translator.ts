/*
 * Translates texts from tables that are imported on first use. Pages ask t for a key, while
 * translateText looks up the Chinese text itself and follows the language of the current page.
 * Both read reactive state, so whatever renders them updates when the tables arrive or the
 * language changes. startTranslator restores the saved language, registers translateText and keeps
 * Vant's own texts in step with the page.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { Locale } from 'vant/es/locale'
import type { Text, Texts } from '@/locales'
import { currentPage } from '@/platform/navigation'
import { setTranslator } from '@/platform/translate'
import { storage } from '@/platform/storage'

type AllTexts = typeof import('@/locales')
/**
 * Builds the dotted paths of all texts: a name whose value is a text ends the path, any other adds
 * its name and goes deeper.
 */
type KeysOf<Node> = {
  [Name in keyof Node & string]: Node[Name] extends Text ? Name : `${Name}.${KeysOf<Node[Name]>}`
}[keyof Node & string]

/**
 * The numbers are positions in each text's array.
 */
const languages = { zh: 0, ft: 1, en: 2 }
type Language = keyof typeof languages

const locale = ref<Language>('zh')
const texts = shallowRef<AllTexts>()
let loading: Promise<unknown> | undefined

export const i18n = {
  get locale() {
    return locale.value
  },
  set locale(language: Language) {
    locale.value = language
  },
}

/**
 * Calls share one import. A failure clears the promise, so that the next call tries again.
 */
export const loadTexts = () =>
  (loading ??= import('@/locales').then(
    (loaded) => (texts.value = loaded),
    () => (loading = undefined),
  ))

/** Returns a text in the current language. The key `culture.name` is `name` in `src/locales/culture.ts`. */
export function t(key: KeysOf<AllTexts>): string {
  if (!texts.value) {
    void loadTexts()
    return ''
  }
  // A path that is unknown or ends at a group, such as "user", doesn't lead to an array, so the
  // key itself is returned.
  const text = key
    .split('.')
    .reduce<Texts[string] | undefined>((node, part) => (Array.isArray(node) ? undefined : node?.[part]), texts.value)
  return Array.isArray(text) ? text[languages[locale.value]] : key
}

/** Joins texts as the current language does: English needs spaces. */
export const joinTexts = (...texts: string[]) => texts.join(locale.value === 'en' ? ' ' : '')

/** Only the family-roots mini-app is translated: all others are in simplified Chinese. */
const pageLanguage = computed<Language>(() => (currentPage()?.route.startsWith('/pages-kvr/') ? locale.value : 'zh'))
const vantLocales = {
  ft: () => import('vant/es/locale/lang/zh-TW'),
  en: () => import('vant/es/locale/lang/en-US'),
}

/** Translates a text of a shared component from simplified Chinese into the language of the current page. */
export function translateText(chinese: string): string {
  if (pageLanguage.value === 'zh') return chinese
  if (!texts.value) void loadTexts()
  const tables: Texts[] = texts.value ? [texts.value.shared, texts.value.answers] : []
  const text = tables.map((table) => table[chinese] as Text | undefined).find(Boolean)
  return text?.[languages[pageLanguage.value]] ?? chinese
}

async function setVantLanguage(language: Language) {
  if (language === 'zh') return Locale.use('zh-CN')
  const vantTexts = await vantLocales[language]().catch(() => undefined)
  // The page may have changed while the texts were loading; an outdated language must not replace
  // the current one.
  if (vantTexts && pageLanguage.value === language) Locale.use(language, vantTexts.default)
}

const charsets: Record<string, Language> = { Chiness: 'zh', Traditional: 'ft', English: 'en' }
export const languageOf = (charset?: string): Language => charsets[charset ?? ''] ?? 'zh'
export function setLanguage(charset?: string) {
  i18n.locale = languageOf(charset)
  storage.set('lang', i18n.locale)
}

export function startTranslator() {
  i18n.locale = storage.get('lang') || 'zh'
  setTranslator(translateText)
  watch(pageLanguage, (language) => void setVantLanguage(language))
}
