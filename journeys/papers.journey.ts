/*
 * Checks two things about private PDFs: the viewer draws Chinese text whose font isn't in the
 * file, and another user can't open the file. The PDF is written by hand as a string, uploaded
 * from the owner's page with the owner's token, and then opened in the viewer by both users at the
 * same address.
 */
import { afterAll, beforeAll, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

/**
 * The font's encoding reads two bytes per character, high byte first, but Node only writes UTF-16
 * with the low byte first. For “中” (U+4E2D), `swap16` turns 2d 4e into 4e 2d.
 */
const words = Buffer.from('中文合同', 'utf16le').swap16().toString('hex')
/**
 * Contains only ASCII, as the words are in hex, so the string's length is also the number of bytes
 * that `/Length` needs.
 */
const drawing = `BT /F 24 Tf 20 120 Td <${words}> Tj ET`
/** A PDF with Chinese text, but without embedded fonts. */
const contract = `%PDF-1.4
1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
2 0 obj <</Type/Pages/Kids[3 0 R]/Count 1>> endobj
3 0 obj <</Type/Page/Parent 2 0 R/MediaBox[0 0 300 200]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>> endobj
4 0 obj <</Length ${drawing.length}>> stream
${drawing}
endstream endobj
5 0 obj <</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[6 0 R]>> endobj
6 0 obj <</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo
<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/DW 1000>> endobj
trailer <</Root 1 0 R>>`

test('a private PDF opens only for its owner, even without embedded fonts', async () => {
  const [owner, stranger] = [await testApp.phone(2), await testApp.phone(3)]
  await owner.goto(testApp.address)
  const address = await owner.evaluate(async (contract) => {
    const form = new FormData()
    form.set('paper', '1')
    form.set('file', new File([contract], 'contract.pdf'))
    const token = JSON.parse(localStorage.getItem('access_token')!)
    const response = await fetch('/vaxi-api/vj/api/image/imageUploadUrl', {
      method: 'POST',
      headers: { token },
      body: form,
    })
    return (await response.json()).data
  }, contract)
  const viewer = `${testApp.address}/hybrid/html/web/viewer.html?file=${encodeURIComponent(address)}`

  await owner.goto(viewer)
  await owner.waitForFunction(() => {
    const canvas = document.querySelector('canvas')
    if (!canvas) return false
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
    // Each pixel has four values, and every fourth index is red. A dark, opaque pixel means that
    // text was drawn; an untouched canvas is also 0 in red, but transparent.
    return data.some((value, index) => index % 4 === 0 && value < 100 && data[index + 3] === 255)
  })
  await stranger.goto(testApp.address)
  await stranger.goto(viewer)
  await stranger.getByText('文件打不开').waitFor()
})
