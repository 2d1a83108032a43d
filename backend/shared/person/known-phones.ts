import type { Client } from '../request/device'
import { marks } from '../store/marks'

const knownDevices = marks('phone used')

/**
 * Remembers a phone on which the user has logged in. Wrong attempts on it are counted separately (see `attemptKey`).
 */
export const rememberPhone = (personId: string, device: string) =>
  void (device && knownDevices.set(personId, device, true))

/**
 * Returns the key under which attempts are counted: the phone's id if the user has logged in on it before, else the IP
 * address. So an attacker can't lock out the owner.
 */
export const attemptKey = (personId: string | undefined, { device, ipAddress }: Client) =>
  personId && device && knownDevices.has(personId, device) ? device : ipAddress
