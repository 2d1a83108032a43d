/** Opens the browser's database with the encryption key. Scripts can use the key, but can't read it. */

const openDatabase = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('secrets', 1)
    // Runs only where the database doesn't exist yet. Another store would need a higher version
    // number, or this wouldn't run on phones that already have the database.
    request.onupgradeneeded = () => request.result.createObjectStore('keys')
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
const resultOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function loadKey(): Promise<CryptoKey> {
  const database = await openDatabase()
  const storedKey = await resultOf<CryptoKey | undefined>(database.transaction('keys').objectStore('keys').get('main'))
  if (storedKey) return storedKey
  const newKey = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  // Waits for the write, so that a failed one rejects before anything is encrypted with a key that
  // would be gone after the next start.
  await resultOf(database.transaction('keys', 'readwrite').objectStore('keys').put(newKey, 'main'))
  return newKey
}
let keyPromise: Promise<CryptoKey> | undefined
/**
 * Keeps the promise instead of the key, so that calls that overlap at the first start share one
 * key rather than each creating their own.
 */
const key = () => (keyPromise ??= loadKey())

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes))
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

export async function encrypt(text: string): Promise<string> {
  // AES-GCM must not use an IV twice with the same key, so each text gets a new one. It isn't
  // secret and travels with the result.
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const encrypted = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await key(), new TextEncoder().encode(text))
  // Base64 contains no dot, so `decrypt` can split here. For "hi", the IV takes 16 characters and
  // the data 24: 2 bytes of text plus the 16-byte tag.
  return `${toText(iv)}.${toText(new Uint8Array(encrypted))}`
}

export async function decrypt(encrypted: string): Promise<string> {
  const [iv, data] = encrypted.split('.').map(toBytes)
  // Rejects if the data was changed or encrypted with another key, as the tag doesn't match then.
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await key(), data)
  return new TextDecoder().decode(text)
}
