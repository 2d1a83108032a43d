/** A new password, entered twice. */
interface NewPassword {
  newPassword: string
  confirmNewPassword: string
}

/** Proves access to the account's phone with an SMS code of type 6. */
interface PhoneProof {
  phone: string
  codepass: string
}

declare module 'contract' {
  interface Account {
    /** Checks the code. The request that sets the password sends it again. */
    'POST forgotCodepass': { ask: PhoneProof; answer: null }

    /** Sets the first login password. */
    'POST setPassword': { ask: NewPassword; answer: null }
    /** Changes the login password. `password` is the old one. */
    'POST updateConfirmNewPassword': { ask: NewPassword & { password: string }; answer: null }
    'POST forgotPasswordNO': { ask: NewPassword & PhoneProof; answer: null }

    /** Sets a pay password of six digits. Replacing one requires the SMS code. */
    'POST setPayPassword': {
      ask: { password: string; confirmPassword: string } & Partial<PhoneProof>
      answer: null
    }
    /** Changes the pay password. `password` is the old one. */
    'POST updateConfirmNewZhiFuPassword': { ask: NewPassword & { password: string }; answer: null }
    /** `zhifupassword` is empty or missing if no pay password is set. */
    'POST member/selectMember': { answer: { zhifupassword?: string | null } | null }
  }
}

export {}
