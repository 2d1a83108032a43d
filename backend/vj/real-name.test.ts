import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { openBackends } from '../testing'

test('an identity card is recognised from its text, and only for its owner', async () => {
  const backends = openBackends()
  const [ye, su] = [await backends.logIn(12), await backends.logIn(2)]
  const form = new FormData()
  form.append('paper', '1')
  form.append('file', new Blob([readFileSync(join(import.meta.dirname, 'identity-card.test.jpg'))]), 'card.jpg')
  const { data: positiveIdentity } = await ye.request('file/imageUploadUrl', form)
  const printed = { name: '张明远', idCard: '320599199305210020' }
  expect((await ye.request('vj/orcCard', { positiveIdentity })).data).toMatchObject(printed)
  expect((await su.request('vj/orcCard', { positiveIdentity })).data).toBeNull()
  // The portrait side is refused where the emblem side is needed.
  const back = await ye.request('lnqapi/user/ocrIdcard', { imageUrl: positiveIdentity, side: 'back' })
  expect(back).toMatchObject({ code: 500, message: '请上传清晰的身份证国徽面' })
  backends.app.close()
}, 60_000)
