import type { Surname } from 'contract/kvr/surnames'
import { userStorage } from '@/common/user-storage'

const parsed = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

export const surnameIn = (fragment: Surname) => parsed(fragment).textContent
/** A surname can link to its founder by name. */
export const founderOf = (fragment: Surname) => parsed(fragment).querySelector('a')?.getAttribute('href') ?? ''

/** The surname whose origin is shown. It is stored until the next choice. */
export const chosenSurname = () => userStorage.get('xing') || ''
export const chooseSurname = (fragment: Surname) => userStorage.set('xing', fragment)

const FOUNDER = '/founder/'
/** The founder's name is the URL of a link, as that isn't removed when the HTML is sanitised. */
export function withFounderLinks(html: string): string {
  const body = parsed(html)
  for (const link of body.querySelectorAll('a[href]'))
    link.setAttribute('href', FOUNDER + encodeURIComponent(link.getAttribute('href')!))
  return body.innerHTML
}
export const founderAt = (address: string) => decodeURIComponent(new URL(address).pathname.slice(FOUNDER.length))
