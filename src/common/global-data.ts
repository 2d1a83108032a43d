/** Values that are kept as long as the app runs. */
export const globalData = {
  currentLocation: undefined as { latitude: number; longitude: number } | undefined,
}
