import type { Context } from 'hono'

/** The phone's id, which it sends as a cookie. Longer ids are cut off, as those of guests could fill the memory. */
export const deviceFromCookies = (cookies = '') => /(?:^|; )device=([\w-]{1,64})/.exec(cookies)?.[1] ?? ''

export interface Client {
  device: string
  ipAddress: string
}

const THIS_MACHINE = /^(127\.|::1$|$)/
/** Returns the phone's id and IP address. IPv6 addresses are cut to their first half, as users can choose the rest. */
export function clientOf({ env, req }: Context): Client {
  const remoteAddress = String(env?.incoming?.socket.remoteAddress ?? '').replace('::ffff:', '')
  const forwardedAddress = req.header('x-forwarded-for')?.split(',').at(-1)!.trim()
  const address = THIS_MACHINE.test(remoteAddress) && forwardedAddress ? forwardedAddress : remoteAddress
  return {
    device: deviceFromCookies(req.header('cookie')),
    ipAddress: address.includes(':') ? address.replace('::', ':0:0:0:').split(':', 4).join(':') : address,
  }
}

/**
 * The origin under which the app was opened. It can be https although the request isn't, if another server forwards it.
 */
export function originOf({ req }: Context): string {
  const { host, origin } = new URL(req.url)
  const page = req.header('origin') ?? req.header('referer') ?? ''
  return URL.canParse(page) && new URL(page).host === host ? new URL(page).origin : origin
}
