import type { Caller } from '../request/device'
import { marks } from '../store/marks'

const used = marks('phone used')

/** A login proves that a phone is the person's. */
export const rememberPhone = (personId: string, device: string) => void (device && used.set(personId, device, true))

/**
 * Under whose name tries are counted: each phone that an account knows has its own, strangers that of their address. So
 * those who guess stop themselves, and never the owner.
 */
export const triesBy = (personId: string | undefined, { device, address }: Caller) =>
  personId && device && used.has(personId, device) ? device : address
