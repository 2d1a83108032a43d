/*
 * Collects the helpers that pages reach through mUtils: form checks, distances, formatting, and
 * building and reading URLs. They mostly work on their arguments alone; getCurrentDistance also
 * reads the location in globalData, validateForm shows a toast, and the audio functions control
 * the shared player. Unusable input generally gives a neutral value or a placeholder text instead
 * of an error.
 */
import { toast } from '@/platform/dialogs'
import { playSound, stopSound } from '@/platform/sound'
import { globalData } from './global-data'
import { extractAndPadCodes, geocode } from './place'

export interface Rule {
  required?: boolean
  pattern?: Pick<RegExp, 'test'>
  /** Shown if a required field is empty. */
  message?: string
  /** Shown if the pattern doesn't match. */
  message1?: string
}

export type Rules<Form> = { [field in keyof Form]?: Rule }

/**
 * The index is the code. Code 0 has an empty text, so it gets the same placeholder as an unknown
 * code.
 */
const EDUCATION = ['', '高中及以下', '大专', '本科', '本科及以上']
const EQUATOR = 6378137
const FLATTENING = 1 / 298.257

const getRad = (degrees: number) => (degrees * Math.PI) / 180

/** Returns the distance in km. */
function getDistance(
  lat1: number | string,
  lng1: number | string,
  lat2: number | string,
  lng2: number | string,
): string | number {
  const [φ1, L1, φ2, L2] = [lat1, lng1, lat2, lng2].map(Number)
  // For equal points S and ω would be 0, and 0 / 0 would make the result NaN.
  if (φ1 === φ2 && L1 === L2) return 0
  // The formula needs half the sum and half the differences of the coordinates, in radians.
  const [F, G, λ] = [(φ1 + φ2) / 2, (φ1 - φ2) / 2, (L1 - L2) / 2].map(getRad)
  const sin2 = (angle: number) => Math.sin(angle) ** 2
  const cos2 = (angle: number) => Math.cos(angle) ** 2
  const S = sin2(G) * cos2(λ) + cos2(F) * sin2(λ)
  const C = cos2(G) * cos2(λ) + sin2(F) * sin2(λ)
  const ω = Math.atan(Math.sqrt(S / C))
  const R = Math.sqrt(S * C) / ω
  const H1 = (3 * R - 1) / (2 * C)
  const H2 = (3 * R + 1) / (2 * S)
  // 2 * ω * EQUATOR is the distance on a sphere; the rest corrects it for the flattening of the
  // earth.
  const metres = 2 * ω * EQUATOR * (1 + FLATTENING * (H1 * sin2(F) * cos2(G) - H2 * cos2(F) * sin2(G)))
  return (metres / 1000).toFixed(2)
}

/**
 * Returns 0 as long as the user's location is unknown.
 */
function getCurrentDistance(latitude: number | string, longitude: number | string) {
  const here = globalData.currentLocation
  return here ? getDistance(here.latitude, here.longitude, latitude, longitude) : 0
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

function objParseParam(record: unknown) {
  if (!isRecord(record)) return ''
  return Object.entries(record)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
}

/** Available in all pages as `$mUtils`. */
export const mUtils = {
  /** If the form is invalid, shows the first error, in the order of the rules. */
  validateForm<Form extends object>(form: Form, rules: Rules<Form>): boolean {
    for (const [field, { required, pattern, message, message1 }] of Object.entries(rules as Record<string, Rule>)) {
      const value = form[field as keyof Form]
      const empty = Array.isArray(value) ? !value.length : !value
      // A rule can only fail with a text to show, so a required field without a message passes
      // when empty. 0 and false count as empty too.
      const failure = (required && empty && message) || (pattern && !empty && !pattern.test(String(value)) && message1)
      if (!failure) continue
      toast(failure)
      return false
    }
    return true
  },

  geocode,
  extractAndPadCodes,

  getRad,
  getDistance,
  getCurrentDistance,
  getCurrentDistanceStr(latitude: number | string, longitude: number | string) {
    const distance = getCurrentDistance(latitude, longitude)
    // The distance is a string such as "0.85", which becomes "850m"; "1.20" becomes "1.20km".
    return Number(distance) < 1 ? `${Math.round(Number(distance) * 1000)}m` : `${distance}km`
  },

  /** Returns "138****0001", for example. */
  phoneHiden<T>(phone: T): T | string {
    const text = String(phone)
    return Number(phone) && text.length === 11 ? text.slice(0, 3) + '****' + text.slice(-4) : phone
  },
  // The lookahead adds a space only if another digit follows, so the result never ends with one.
  formatCardNo: (number: string | number) =>
    String(number)
      .replace(/\D/g, '')
      .replace(/(\d{4})(?=\d)/g, '$1 '),

  playAudio: (url: string) => playSound(url),
  stopAudioPlay: () => stopSound(),

  getCityName(provinces: { label: string; children: { value: unknown; label: string }[] }[], value: unknown) {
    if (!value || !Array.isArray(provinces)) return undefined
    for (const { label, children } of provinces) {
      // Compared as strings, because one side may hold a number and the other its text.
      const city = children.find((child) => String(child.value) === String(value))
      if (city) return `${label}-${city.label}`
    }
  },

  objParseParam,
  objParseUrlAndParam(url = '/', record?: unknown) {
    const text = objParseParam(record)
    return text ? `${url}?${text}` : url
  },
  // Splitting with a capturing group keeps everything after the first "?" or "=" in one piece, so
  // "y=b=c" gives y the value "b=c". A name without "=" gets ''. Values aren't decoded.
  getRequestParameters(url: string): Record<string, string> {
    const pairs =
      url
        .split(/\?(.*)/s)[1]
        ?.split('&')
        .filter(Boolean) ?? []
    return Object.fromEntries(
      pairs.map((pair) => pair.split(/=(.*)/s).slice(0, 2)).map(([key, value = '']) => [key, value]),
    )
  },

  /** a × b without rounding errors of binary fractions. */
  accMul(a: number | string = 0, b: number | string = 0) {
    // Multiplies whole numbers and then shifts the decimal point: 1.15 × 100 has 2 decimals, so
    // 115 × 100 = 11500 is divided by 10², which gives 115.
    const texts = [a || 0, b || 0].map(String)
    const decimals = texts.reduce((sum, text) => sum + (text.split('.')[1]?.length ?? 0), 0)
    const [x, y] = texts.map((text) => Number(text.replace('.', '')))
    return (x * y) / 10 ** decimals
  },

  calculateAge(birth: string | number | Date) {
    // Only the years are compared, so the age rises on 1 January. A missing or invalid date gives
    // NaN, which fails the comparison below.
    const age = new Date().getFullYear() - new Date(birth || NaN).getFullYear()
    return age <= 100 ? `${age}岁` : '未知'
  },
  returnHeight: (height: unknown) => (height && !Number.isNaN(Number(height)) ? `${Number(height)}cm` : '未知'),
  formatEducation: (code: unknown) => EDUCATION[Number(code)] || '暂无信息',

  /** "苏州" for "江苏省苏州市姑苏区" */
  extractCityFromRegName(name: unknown) {
    if (typeof name !== 'string') return ''
    // The first match wins, so the order matters: the third rule alone would return the province
    // even if a city follows it.
    const rules = [/^(北京|上海|天津|重庆)市/, /^.+?省(.+?)市/, /^(.+?)省/, /^(.+?)(?:市|省|自治区|特别行政区)/]
    return (
      rules
        .map((rule) => rule.exec(name)?.[1])
        .find(Boolean)
        ?.replace('市', '') ?? ''
    )
  },
}
