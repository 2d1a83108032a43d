const SIGNATURE_LENGTH = 64
const bytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

/** Whether a package starts with a valid signature (Ed25519) of its content. `publicKey` is base64. */
export async function isSigned(file: Uint8Array<ArrayBuffer>, publicKey: string): Promise<boolean> {
  if (!publicKey) return false
  const key = await crypto.subtle.importKey('raw', bytes(publicKey), 'Ed25519', false, ['verify'])
  return crypto.subtle.verify('Ed25519', key, file.slice(0, SIGNATURE_LENGTH), file.slice(SIGNATURE_LENGTH))
}
