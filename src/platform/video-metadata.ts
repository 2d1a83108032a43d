/** Returns the outermost parts of a video file. The list is empty if the file has another format. */
async function outerBoxes(video: Blob): Promise<Box[]> {
  const boxes: Box[] = []
  for (let from = 0; from + 16 <= video.size; from = boxes.at(-1)!.to) {
    const [box] = boxesIn(new DataView(await video.slice(from, from + 16).arrayBuffer()))
    if (!box) return []
    boxes.push({ ...box, from, to: from + box.to })
  }
  return boxes
}

/** A place as phones write it: "+31.3009+120.5811". */
const PLACE = /[+-]\d\d\.\d+[+-]\d{3}\.\d+/g
/** Overwrites the place where a video was filmed. */
export async function removePlace(video: File): Promise<File> {
  const metadata = (await outerBoxes(video)).find(({ name }) => name === 'moov')
  if (!metadata) return video
  const { from, to } = metadata
  const bytes = new Uint8Array(await video.slice(from, to).arrayBuffer())
  // In this encoding, each byte is one character.
  for (const { 0: place, index } of new TextDecoder('latin1').decode(bytes).matchAll(PLACE))
    bytes.set(new TextEncoder().encode(place.replace(/\d/g, '0')), index)
  return new File([video.slice(0, from), bytes, video.slice(to)], video.name, { type: video.type })
}

/** Moves the metadata of a video to its start, where players need it on a slow connection. */
export async function moveMetadataToStart(video: Blob): Promise<Blob> {
  const boxes = await outerBoxes(video)
  const indexOfBox = (name: string) => boxes.findIndex((box) => box.name === name)
  const isLast =
    indexOfBox('moov') > indexOfBox('mdat') && !boxes.slice(indexOfBox('moov')).some(({ name }) => name === 'mdat')
  if (!isLast || indexOfBox('mdat') < 0) return video
  const { from, to } = boxes[indexOfBox('moov')]
  const metadata = await video.slice(from, to).arrayBuffer()
  const view = new DataView(metadata)
  for (const name of ['stco', 'co64'])
    for (const { contentStart } of boxesAt(view, ['moov', 'trak', 'mdia', 'minf', 'stbl', name], boxesIn(view)))
      for (let index = 0; index < view.getUint32(contentStart + 4); index++) {
        if (name === 'stco')
          view.setUint32(contentStart + 8 + index * 4, view.getUint32(contentStart + 8 + index * 4) + to - from)
        else
          view.setBigUint64(
            contentStart + 8 + index * 8,
            view.getBigUint64(contentStart + 8 + index * 8) + BigInt(to - from),
          )
      }
  const start = boxes[indexOfBox('mdat')].from
  return new Blob([video.slice(0, start), metadata, video.slice(start, from), video.slice(to)], { type: video.type })
}

interface Box {
  name: string
  from: number
  /** Where the content of this part of the file starts, after its size and type. */
  contentStart: number
  to: number
}

function boxesIn(view: DataView, from = 0, to = view.byteLength): Box[] {
  const boxes: Box[] = []
  while (from + 8 <= to) {
    const name = String.fromCharCode(...[4, 5, 6, 7].map((at) => view.getUint8(from + at)))
    const short = view.getUint32(from)
    const size = short === 1 ? Number(view.getBigUint64(from + 8)) : short || to - from
    if (size < 8) break
    boxes.push({ name, from, contentStart: from + (short === 1 ? 16 : 8), to: from + size })
    from += size
  }
  return boxes
}
const boxesAt = (view: DataView, [first, ...nestedNames]: string[], boxes: Box[]): Box[] =>
  boxes
    .filter(({ name }) => name === first)
    .flatMap((box) => (nestedNames.length ? boxesAt(view, nestedNames, boxesIn(view, box.contentStart, box.to)) : box))
