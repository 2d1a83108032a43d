/** Encrypts texts for the storage. The key never leaves the device's own key storage. */
const place = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const opening = indexedDB.open('secrets', 1)
    opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
    opening.onsuccess = () => resolve(opening.result)
    opening.onerror = () => reject(opening.error)
  })
const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function findKey(): Promise<CryptoKey> {
  const database = await place()
  const known = await settled<CryptoKey | undefined>(database.transaction('keys').objectStore('keys').get('main'))
  if (known) return known
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await settled(database.transaction('keys', 'readwrite').objectStore('keys').put(fresh, 'main'))
  return fresh
}
let found: Promise<CryptoKey> | undefined
const key = () => (found ??= findKey())

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes))
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

export async function seal(text: string): Promise<string> {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await key(), new TextEncoder().encode(text))
  return `${toText(iv)}.${toText(new Uint8Array(sealed))}`
}

export async function unseal(sealed: string): Promise<string> {
  const [iv, data] = sealed.split('.').map(toBytes)
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await key(), data)
  return new TextDecoder().decode(text)
}
