import type { Client } from '../request/device'
import { marks } from '../store/marks'

const knownDevices = marks('phone used')

/** Remembers that the user has logged in on this phone. */
export const rememberPhone = (personId: string, device: string) =>
  void (device && knownDevices.set(personId, device, true))

/**
 * Returns the key under which login attempts and SMS codes are counted. The user's own phones have separate keys, so
 * that attackers can't lock out the user.
 */
export const attemptKey = (personId: string | undefined, { device, ipAddress }: Client) =>
  personId && device && knownDevices.has(personId, device) ? device : ipAddress
