import type { Caller } from '../request/device'
import { marks } from '../store/marks'

const used = marks('phone used')

/** Called after a login, which proves that the phone belongs to the user. */
export const rememberPhone = (personId: string, device: string) => void (device && used.set(personId, device, true))

/**
 * The key under which failed attempts are counted: the phone if the account knows it, else the address. So an attacker
 * can't lock out the owner.
 */
export const triesBy = (personId: string | undefined, { device, address }: Caller) =>
  personId && device && used.has(personId, device) ? device : address
