/*
 * Holds the login flag and the font size, each set through its own action.
 */
import { defineStore } from 'pinia'

export const appStateStore = defineStore('appState', {
  state: () => ({ isLogin: false, storeFontSize: 0 }),
  actions: {
    setLogin(isLogin: boolean) {
      this.isLogin = isLogin
    },
    setFontSize(size: number) {
      this.storeFontSize = size
    },
  },
})
