/** A new login password, twice. */
interface NewPassword {
  newPassword: string
  confirmNewPassword: string
}

/** Proof that the user holds the account's phone: an SMS code of type 6. */
interface PhoneProof {
  phone: string
  codepass: string
}

declare module 'contract' {
  interface Account {
    /** Whether the code is right; it is sent once more with the new password. */
    'POST forgotCodepass': { ask: PhoneProof; answer: null }

    /** The first login password. */
    'POST setPassword': { ask: NewPassword; answer: null }
    /** With the old one in `password`. */
    'POST updateConfirmNewPassword': { ask: NewPassword & { password: string }; answer: null }
    'POST forgotPasswordNO': { ask: NewPassword & PhoneProof; answer: null }

    /** Six digits. The first one needs no proof, each other one the code. */
    'POST setPayPassword': {
      ask: { password: string; confirmPassword: string } & Partial<PhoneProof>
      answer: null
    }
    /** With the old one in `password`. */
    'POST updateConfirmNewZhiFuPassword': { ask: NewPassword & { password: string }; answer: null }
    /** Empty or missing: there is no pay password yet. */
    'POST member/selectMember': { answer: { zhifupassword?: string | null } | null }
  }
}

export {}
