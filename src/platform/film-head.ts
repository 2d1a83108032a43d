/**
 * Moves the metadata of a video to its beginning, where players need it on a slow connection. The positions of the
 * frames are adjusted.
 */
export async function headFirst(film: Blob): Promise<Blob> {
  const boxes: Box[] = []
  for (let from = 0; from + 16 <= film.size; from = boxes.at(-1)!.to) {
    const [box] = boxesIn(new DataView(await film.slice(from, from + 16).arrayBuffer()))
    if (!box) return film
    boxes.push({ ...box, from, to: from + box.to })
  }
  const place = (name: string) => boxes.findIndex((box) => box.name === name)
  const isLast = place('moov') > place('mdat') && !boxes.slice(place('moov')).some(({ name }) => name === 'mdat')
  if (!isLast || place('mdat') < 0) return film
  const { from, to } = boxes[place('moov')]
  const head = await film.slice(from, to).arrayBuffer()
  const view = new DataView(head)
  for (const name of ['stco', 'co64'])
    for (const { inner } of find(view, ['moov', 'trak', 'mdia', 'minf', 'stbl', name], boxesIn(view)))
      for (let index = 0; index < view.getUint32(inner + 4); index++) {
        if (name === 'stco') view.setUint32(inner + 8 + index * 4, view.getUint32(inner + 8 + index * 4) + to - from)
        else view.setBigUint64(inner + 8 + index * 8, view.getBigUint64(inner + 8 + index * 8) + BigInt(to - from))
      }
  const start = boxes[place('mdat')].from
  return new Blob([film.slice(0, start), head, film.slice(start, from), film.slice(to)], { type: film.type })
}

interface Box {
  name: string
  from: number
  /** Where the content starts, after the box's size and type. */
  inner: number
  to: number
}

function boxesIn(view: DataView, from = 0, to = view.byteLength): Box[] {
  const boxes: Box[] = []
  while (from + 8 <= to) {
    const name = String.fromCharCode(...[4, 5, 6, 7].map((at) => view.getUint8(from + at)))
    const short = view.getUint32(from)
    const size = short === 1 ? Number(view.getBigUint64(from + 8)) : short || to - from
    if (size < 8) break
    boxes.push({ name, from, inner: from + (short === 1 ? 16 : 8), to: from + size })
    from += size
  }
  return boxes
}
/** Returns all boxes at this path of nested names. */
const find = (view: DataView, [first, ...way]: string[], boxes: Box[]): Box[] =>
  boxes
    .filter(({ name }) => name === first)
    .flatMap((box) => (way.length ? find(view, way, boxesIn(view, box.inner, box.to)) : box))
