/**
 * Keeps the phone's last position found, in memory only; it is undefined until `locate` has
 * obtained one.
 */
export const globalData = {
  currentLocation: undefined as { latitude: number; longitude: number } | undefined,
}
