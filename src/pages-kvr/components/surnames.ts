import type { Surname } from 'contract/kvr/surnames'
import { userStorage } from '@/common/user-storage'

const parseHtml = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

export const surnameOf = (fragment: Surname) => parseHtml(fragment).textContent
/** Returns the name of the surname's founder, or an empty string if the surname has no link to one. */
export const founderOf = (fragment: Surname) => parseHtml(fragment).querySelector('a')?.getAttribute('href') ?? ''

/** The last chosen surname, as HTML. Empty if there is none. */
export const storedSurname = () => userStorage.get('xing') || ''
export const storeSurname = (fragment: Surname) => userStorage.set('xing', fragment)

const FOUNDER_PATH = '/founder/'
/** Changes links such as "黄帝" to "/founder/黄帝", as sanitising the HTML would remove them. */
export function withFounderLinks(html: string): string {
  const body = parseHtml(html)
  for (const link of body.querySelectorAll('a[href]'))
    link.setAttribute('href', FOUNDER_PATH + encodeURIComponent(link.getAttribute('href')!))
  return body.innerHTML
}
export const founderFromUrl = (url: string) => decodeURIComponent(new URL(url).pathname.slice(FOUNDER_PATH.length))
