/** The numbers 0 to 255 in a random order, which is the same on every machine. */
const shuffled = (() => {
  let seed = 20260401
  // The products exceed the exact integer range, but doubles round the same way everywhere, so the
  // sequence stays reproducible. Results lie from 0 to just below 1.
  const random = () => (seed = (seed * 1103515245 + 12345) % 2147483648) / 2147483648
  const order = Array.from({ length: 256 }, (_, index) => index)
  for (let index = 255; index > 0; index--) {
    const other = Math.floor(random() * (index + 1))
    ;[order[index], order[other]] = [order[other], order[index]]
  }
  // Stored twice because a hash of up to 255 plus a coordinate of up to 255 gives an index of up
  // to 510.
  return Uint8Array.from([...order, ...order])
})()

/**
 * Flat at 0 and 1, so neighbouring cells join without visible creases.
 */
const fade = (t: number) => t * t * t * (t * (t * 6 - 15) + 10)
const mix = (a: number, b: number, t: number) => a + (b - a) * t
/**
 * Uses the low four bits of the hash to pick one of the gradient directions and returns its dot
 * product with the offset.
 */
function slope(hash: number, x: number, y: number, z: number) {
  const h = hash & 15
  const u = h < 8 ? x : y
  const v = h < 4 ? y : h === 12 || h === 14 ? x : z
  return (h & 1 ? -u : u) + (h & 2 ? -v : v)
}

export function noise(x: number, y: number, z: number): number {
  const [cx, cy, cz] = [Math.floor(x), Math.floor(y), Math.floor(z)]
  const [fx, fy, fz] = [x - cx, y - cy, z - cz]
  const [u, v, w] = [fade(fx), fade(fy), fade(fz)]
  const at = (dx: number, dy: number, dz: number) => {
    // The mask also wraps negative cells: -1 becomes 255.
    const hash = shuffled[shuffled[shuffled[(cx + dx) & 255] + ((cy + dy) & 255)] + ((cz + dz) & 255)]
    return slope(hash, fx - dx, fy - dy, fz - dz)
  }
  return mix(
    mix(mix(at(0, 0, 0), at(1, 0, 0), u), mix(at(0, 1, 0), at(1, 1, 0), u), v),
    mix(mix(at(0, 0, 1), at(1, 0, 1), u), mix(at(0, 1, 1), at(1, 1, 1), u), v),
    w,
  )
}

/** Adds up several layers of noise with increasing detail. Returns about -1 to 1. */
export function layeredNoise(x: number, y: number, z: number, layers: number): number {
  let [sum, weight, scale] = [0, 0.5, 1]
  for (let layer = 0; layer < layers; layer++) {
    sum += weight * noise(x * scale, y * scale, z * scale)
    weight *= 0.5
    // Slightly off 2, so that the grid points of the layers, where noise is zero, do not coincide.
    scale *= 2.03
  }
  return sum * 1.6
}

/** Returns values near 1 along thin, winding lines. */
export const ridgedNoise = (x: number, y: number, z: number) => 1 - Math.abs(layeredNoise(x, y, z, 4)) * 2
