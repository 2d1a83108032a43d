/*
 * Fits the given pictures into equal square tiles and lays them out row by row on one plain PNG.
 */
import sharp from 'sharp'

/** Combines pictures into a contact sheet: `npx tsx pictures/contact-sheet.ts OUT.png SIDE FILE…` */
const [outputFile, size, ...files] = process.argv.slice(2)
const side = Number(size)
/**
 * The factor favours width over height: 10 files give √16 = 4 columns and 3 rows.
 */
const columns = Math.ceil(Math.sqrt(files.length * 1.6))
const tiles = await Promise.all(
  files.map(async (file, index) => ({
    input: await sharp(file)
      .resize(side, side, { fit: 'contain', background: { r: 0, g: 0, b: 0, alpha: 0 } })
      .png()
      .toBuffer(),
    left: (index % columns) * side,
    top: Math.floor(index / columns) * side,
  })),
)
const height = Math.ceil(files.length / columns) * side
await sharp({ create: { width: columns * side, height, channels: 4, background: '#b9c2d2' } })
  .composite(tiles)
  .png()
  .toFile(outputFile)
