interface NewPassword {
  newPassword: string
  confirmNewPassword: string
}

/** Proof that the user has the account's phone. `codepass` is the code from an SMS. */
interface PhoneProof {
  phone: string
  codepass: string
}

declare module 'contract' {
  interface Account {
    /** Checks an SMS code. It stays valid for the request that sets the new password. */
    'POST forgotCodepass': { request: PhoneProof; response: null }

    /** Sets the first login password. */
    'POST setPassword': { request: NewPassword; response: null }
    /** Changes the login password. `password` is the old one. */
    'POST updateConfirmNewPassword': { request: NewPassword & { password: string }; response: null }
    /** Sets a new login password. Needs an SMS code instead of the old password. */
    'POST forgotPasswordNO': { request: NewPassword & PhoneProof; response: null }

    /** Sets a pay password of six digits. An SMS code is only needed to replace an existing one. */
    'POST setPayPassword': {
      request: { password: string; confirmPassword: string } & Partial<PhoneProof>
      response: null
    }
    /** Changes the pay password. `password` is the old one. */
    'POST updateConfirmNewZhiFuPassword': { request: NewPassword & { password: string }; response: null }
    /** `zhifupassword` is empty or missing if no pay password is set. */
    'POST member/selectMember': { response: { zhifupassword?: string | null } | null }
  }
}

export {}
