/** Keeps texts unreadable in the store: the key never leaves the device's own key storage. */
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

const makers = {
  main: () => crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']),
  marks: () => crypto.subtle.generateKey({ name: 'HMAC', hash: 'SHA-256' }, false, ['sign']),
}
const keys: { [Name in keyof typeof makers]?: Promise<CryptoKey> } = {}
async function findKey(name: keyof typeof makers): Promise<CryptoKey> {
  const database = await place()
  const known = await settled<CryptoKey | undefined>(database.transaction('keys').objectStore('keys').get(name))
  if (known) return known
  const fresh = await makers[name]()
  await settled(database.transaction('keys', 'readwrite').objectStore('keys').put(fresh, name))
  return fresh
}
const keyFor = (name: keyof typeof makers) => (keys[name] ??= findKey(name))

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes))
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

export async function seal(text: string): Promise<string> {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const sealed = await crypto.subtle.encrypt(
    { name: 'AES-GCM', iv },
    await keyFor('main'),
    new TextEncoder().encode(text),
  )
  return `${toText(iv)}.${toText(new Uint8Array(sealed))}`
}

export async function unseal(sealed: string): Promise<string> {
  const [iv, data] = sealed.split('.').map(toBytes)
  const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await keyFor('main'), data)
  return new TextDecoder().decode(text)
}

/** By which the same text is known again. Whoever reads it can't try texts against it: that takes this device's key. */
export async function fingerprint(text: string): Promise<string> {
  return toText(new Uint8Array(await crypto.subtle.sign('HMAC', await keyFor('marks'), new TextEncoder().encode(text))))
}
