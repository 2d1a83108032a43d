import type { Surname } from 'contract/kvr/surnames'
import { userStorage } from '@/common/user-storage'

const parsed = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

export const surnameIn = (fragment: Surname) => parsed(fragment).textContent
/** Returns the name of the surname's founder, or an empty string if the surname has no link to one. */
export const founderOf = (fragment: Surname) => parsed(fragment).querySelector('a')?.getAttribute('href') ?? ''

/** The surname whose origin is shown. It is stored until the next choice. */
export const chosenSurname = () => userStorage.get('xing') || ''
export const chooseSurname = (fragment: Surname) => userStorage.set('xing', fragment)

const FOUNDER = '/founder/'
/**
 * Changes links to founders, whose URL is only a name, to "/founder/NAME". Other URLs would be removed when the HTML is
 * sanitised.
 */
export function withFounderLinks(html: string): string {
  const body = parsed(html)
  for (const link of body.querySelectorAll('a[href]'))
    link.setAttribute('href', FOUNDER + encodeURIComponent(link.getAttribute('href')!))
  return body.innerHTML
}
export const founderAt = (address: string) => decodeURIComponent(new URL(address).pathname.slice(FOUNDER.length))
