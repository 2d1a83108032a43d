/*
 * Runs the card recognition through real requests: one user uploads a picture, and the answers for
 * its owner, for a turned copy and for another user are compared.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { openBackends } from '../testing'

test('an identity card is recognised from its text, and only for its owner', async () => {
  const backends = openBackends()
  const [ye, su] = [await backends.logIn(12), await backends.logIn(2)]
  const card = readFileSync(join(import.meta.dirname, 'identity-card.test.jpg'))
  // Uploads with the session of `ye`, which makes `ye` the owner of each picture.
  const upload = async (picture: Buffer): Promise<string> => {
    const form = new FormData()
    form.append('paper', '1')
    form.append('file', new Blob([new Uint8Array(picture)]), 'card.jpg')
    return (await ye.request('file/imageUploadUrl', form)).data
  }
  const positiveIdentity = await upload(card)
  const printed = { name: '张明远', idCard: '320599199305210020' }
  expect((await ye.request('vj/orcCard', { positiveIdentity })).data).toMatchObject(printed)
  // Turned by 90 degrees, the card can't be read upright at the first angle, so this covers the
  // search through the other turns.
  const onItsSide = await upload(await sharp(card).rotate(90).toBuffer())
  expect((await ye.request('vj/orcCard', { positiveIdentity: onItsSide })).data).toMatchObject(printed)
  // The same address sent by someone else gives `null`, just like a picture without a readable
  // card, and not an error.
  expect((await su.request('vj/orcCard', { positiveIdentity })).data).toBeNull()
  // The portrait side is refused where the emblem side is needed.
  const back = await ye.request('lnqapi/user/ocrIdcard', { imageUrl: positiveIdentity, side: 'back' })
  expect(back).toMatchObject({ code: 500, message: '请上传清晰的身份证国徽面' })
  backends.app.close()
}, 60_000)
