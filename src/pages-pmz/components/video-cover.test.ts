/*
 * Checks the bytes that `withCover` appends to a video. Frame capture, image decoding and the
 * canvas are stubs, so the cover is just the text "JPEG".
 */
import buffer from 'node:buffer'
import { COVER_ID } from 'records/pmz/video-cover'
import { expect, test, vi } from 'vitest'
import { withCover } from './video-cover'

vi.mock('@/common/video-frame', () => ({ captureVideoFrame: async () => 'data:,' }))

test('a video contains its cover at the end, in WebM in a part that players skip', async () => {
  // Replaces the test environment's `Blob`, which can't be read.
  vi.stubGlobal('Blob', buffer.Blob)
  vi.stubGlobal(
    'Image',
    class {
      decode = async () => {}
    },
  )
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ drawImage() {} } as never)
  vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation((take) => take(new Blob(['JPEG'])))
  // Cuts off the 4 bytes of "film", which leaves only the appended part.
  const appendedTo = async (type: string) =>
    Buffer.from(await (await withCover(new Blob(['film'], { type }))).slice(4).arrayBuffer())

  const box = await appendedTo('video/mp4')
  expect(box.readUInt32BE()).toBe(box.length)
  expect(box.toString('latin1', 4)).toBe(`uuid${COVER_ID}JPEG`)
  const skipped = await appendedTo('video/webm')
  // One byte for the element's ID, then 8 for its size: the marker 01 and a length of 7 bytes, or
  // 14 hex digits.
  expect(skipped.toString('hex', 0, 9)).toBe('ec01' + box.length.toString(16).padStart(14, '0'))
  expect(skipped.subarray(9)).toEqual(box)
  vi.unstubAllGlobals()
})
