import type { Surname } from 'contract/kvr/surnames'
import { own } from '@/common/own'

const parsed = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

export const surnameIn = (fragment: Surname) => parsed(fragment).textContent
/** A linked surname leads to its founder, by name. */
export const founderOf = (fragment: Surname) => parsed(fragment).querySelector('a')?.getAttribute('href') ?? ''

/** The surname whose origin is read; it stays until the next choice. */
export const chosenSurname = () => own.get('xing') || ''
export const chooseSurname = (fragment: Surname) => own.set('xing', fragment)

const FOUNDER = '/founder/'
/** Links carry the names of founders. As addresses they outlast the cleaning of the text. */
export function withFounderLinks(html: string): string {
  const body = parsed(html)
  for (const link of body.querySelectorAll('a[href]'))
    link.setAttribute('href', FOUNDER + encodeURIComponent(link.getAttribute('href')!))
  return body.innerHTML
}
export const founderAt = (address: string) => decodeURIComponent(new URL(address).pathname.slice(FOUNDER.length))
