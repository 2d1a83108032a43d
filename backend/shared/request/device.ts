import type { Context } from 'hono'

/** By which phone something is sent: it carries its id as a cookie. */
export const deviceIn = (cookies = '') => /(?:^|; )device=([\w-]+)/.exec(cookies)?.[1] ?? ''

export interface Caller {
  /** The phone that calls, as its network knows it. */
  device: string
  /** From where: a phone may name itself anew each time, but not that. */
  address: string
}

const THIS_MACHINE = /^(127\.|::1$|$)/
/**
 * An https server on this machine passes calls on and adds where they came from. Of the long addresses everyone has as
 * many as they like: the first half tells them apart.
 */
export function callerOf({ env, req }: Context): Caller {
  const nearest = String(env?.incoming?.socket.remoteAddress ?? '').replace('::ffff:', '')
  const passedOn = req.header('x-forwarded-for')?.split(',').at(-1)!.trim()
  const address = THIS_MACHINE.test(nearest) && passedOn ? passedOn : nearest
  return {
    device: deviceIn(req.header('cookie')),
    address: address.includes(':') ? address.replace('::', ':0:0:0:').split(':', 4).join(':') : address,
  }
}

/** Where the app was opened: it knows of an https server in front, which passes calls on without. */
export function siteOf({ req }: Context): string {
  const { host, origin } = new URL(req.url)
  const page = req.header('origin') ?? req.header('referer') ?? ''
  return URL.canParse(page) && new URL(page).host === host ? new URL(page).origin : origin
}
