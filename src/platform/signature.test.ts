/*
 * Signs a small package with a new key pair and checks that `isSigned` accepts it, but not altered
 * variants.
 */
import { generateKeyPairSync, sign } from 'node:crypto'
import { expect, test } from 'vitest'
import { isSigned } from './signature'

test('only unchanged packages with a valid signature are accepted', async () => {
  const { publicKey, privateKey } = generateKeyPairSync('ed25519')
  // The JWK holds the raw key as base64url, while `isSigned` expects plain base64.
  const key = Buffer.from(publicKey.export({ format: 'jwk' }).x!, 'base64url').toString('base64')
  const content = Buffer.from('the new app')
  // The signature comes first: 64 bytes, then 11 of content.
  const file = new Uint8Array([...sign(null, content, privateKey), ...content])
  expect(await isSigned(file, key)).toBe(true)

  const changed = file.slice()
  // Turns the final "p" into "q" and leaves the signature intact.
  changed[file.length - 1]++
  expect(await isSigned(changed, key)).toBe(false)
  expect(await isSigned(new Uint8Array(content), key)).toBe(false)
  expect(await isSigned(file, '')).toBe(false)
})
