declare module 'contract' {
  interface Account {
    /**
     * `type` 1 turns youth mode on and sets its password, 2 turns it on again with the one that is set, 3 turns it off.
     * Six digits, missing with 2 only.
     */
    'POST teen': { query: { type: 1 | 2 | 3 }; ask: { password?: string }; answer: null }
    /** A new password; `code` comes by SMS. */
    'POST teen/forgot': { ask: { phone: string; code: string; password: string }; answer: null }
  }
}

export {}
