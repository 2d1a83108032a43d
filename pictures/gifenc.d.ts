/**
 * Declares the gifenc calls that `gif` uses. Pixels and indexes are flat byte arrays, palettes are
 * lists of colour channels, and `transparentIndex` points into the frame's palette.
 */
declare module 'gifenc' {
  interface Frame {
    palette?: number[][]
    delay?: number
    transparent?: boolean
    transparentIndex?: number
    dispose?: number
  }
  const gifenc: {
    GIFEncoder(): {
      writeFrame(pixels: Uint8Array, width: number, height: number, frame: Frame): void
      finish(): void
      bytes(): Uint8Array
    }
    quantize(pixels: Uint8Array, colours: number, options?: { format: string }): number[][]
    applyPalette(pixels: Uint8Array, palette: number[][], format?: string): Uint8Array
  }
  export default gifenc
}
