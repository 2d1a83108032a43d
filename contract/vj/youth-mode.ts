declare module 'contract' {
  interface Account {
    /**
     * `type`: 1 turns youth mode on and sets its password, 2 turns it on with the existing password, 3 turns it off.
     * The password has six digits and is left out for type 2.
     */
    'POST teen': { query: { type: 1 | 2 | 3 }; request: { password?: string }; response: null }
    /** Sets a new youth mode password. `code` is the SMS code. */
    'POST teen/forgot': { request: { phone: string; code: string; password: string }; response: null }
  }
}

export {}
