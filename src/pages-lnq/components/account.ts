import { storage } from '@/platform/storage'

const FROZEN = 2
/** Some versions of the app have stored the number in quotes. */
export const isFrozen = () => Number(String(storage.get('accountStatus')).replace(/^\s*"|"\s*$/g, '')) === FROZEN
