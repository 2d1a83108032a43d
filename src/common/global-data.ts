/** Values that are kept as long as the app runs. The family chat keeps its socket here. */
export const globalData = {
  currentUser: null as unknown,
  socket: null as unknown,
  isConnected: false,
  messageListeners: [] as ((message: unknown) => void)[],
  currentLocation: undefined as { latitude: number; longitude: number } | undefined,
}
