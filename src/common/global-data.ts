/** Kept for the whole run of the app; the family chat has its one socket and its listeners here. */
export const globalData = {
  currentUser: null as unknown,
  socket: null as unknown,
  isConnected: false,
  messageListeners: [] as ((message: unknown) => void)[],
  currentLocation: undefined as { latitude: number; longitude: number } | undefined,
}
