/*
 * Sends files through the real upload route to check two refusals: a full disk, simulated by a
 * failing `appendFile`, and a used-up daily allowance. Both tests share one set of backends but
 * use up only what they set themselves.
 */
import { existsSync, readdirSync } from 'node:fs'
import { open, type FileHandle } from 'node:fs/promises'
import { expect, test, vi } from 'vitest'
import { openBackends } from '../../testing'
import { findPerson } from './people'
import { filePathOf, MAX_DAILY_BYTES, uploadedBytes } from './uploads'

const { logIn } = openBackends()

test('a full disk results in its own error message, also at the end of a file', async () => {
  const { request } = await logIn(2)
  const file = await open(import.meta.filename)
  // The upload opens its own handle, so the method is replaced on the prototype that all handles
  // share.
  const handles = Object.getPrototypeOf(file) as FileHandle
  await file.close()
  const { appendFile } = handles
  const full = vi.spyOn(handles, 'appendFile').mockImplementation(async function (this: FileHandle, piece) {
    // Only the piece with the file's last bytes fails, when earlier ones are already on disk.
    if (String(piece).endsWith('the end')) throw Object.assign(new Error('no space left'), { code: 'ENOSPC' })
    return appendFile.call(this, piece)
  })
  const silent = vi.spyOn(console, 'error').mockReturnValue()
  const form = new FormData()
  form.set('file', new File(['%PDF', 'x'.repeat(300_000), 'the end'], 'cv.pdf'))
  expect(await request('vj/api/image/imageUploadUrl', form)).toMatchObject({
    code: 507,
    msg: '存储空间不足，文件没有保存',
  })
  // The partly written temporary file must be gone after the refusal.
  expect(readdirSync(filePathOf('/uploads/arriving'))).toEqual([])
  full.mockRestore()
  silent.mockRestore()
  const { data } = await request('vj/api/image/imageUploadUrl', form)
  expect(existsSync(filePathOf(new URL(data.url ?? data).pathname))).toBe(true)
})

test('a user can upload a limited amount in a day', async () => {
  const [su, lin] = [await logIn(2), await logIn(1)]
  // Exactly the maximum is still allowed, so the four bytes of "%PDF" are what exceeds it.
  uploadedBytes.add(findPerson(su.map.vqappUserId)!.id, MAX_DAILY_BYTES)
  const send = ({ request }: typeof su) => {
    const form = new FormData()
    form.set('file', new File(['%PDF'], 'cv.pdf'))
    return request('vj/api/image/imageUploadUrl', form)
  }
  expect(await send(su)).toMatchObject({ msg: '今天上传的文件太多，请明天再试' })
  expect(await send(lin)).toMatchObject({ code: 200 })
})
