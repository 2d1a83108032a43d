/** Whether this phone records in such fragments. */
export const isFragmented = (film: ArrayBuffer) => boxesIn(new DataView(film)).some(({ name }) => name === 'moof')

export interface FilmPiece {
  film: ArrayBuffer
  /** As it is shown. */
  seconds: number
  /** How many times faster than it was filmed. Its sound keeps its pace, and ends with the pictures. */
  speed: number
}

/**
 * Phones record films in fragments: a head that describes the tracks, then portions with the time at which each begins.
 * So pieces are joined without reading a single picture: the head of the first, and all portions with later times.
 */
export function joinPieces(pieces: FilmPiece[]): ArrayBuffer[] {
  const films = pieces.map((piece) => ({ ...piece, ...readFilm(new DataView(piece.film)) }))
  const [{ view, boxes, tracks }] = films
  let start = 0
  let portion = 1
  const content = films.flatMap((film) => {
    const ends = film.portions.map((box) => movePortion(film, box, tracks, start, portion++))
    start = Math.max(start, ...ends)
    return film.content.map(({ from, to }) => film.view.buffer.slice(from, to) as ArrayBuffer)
  })
  for (const tellLength of lengthsIn(view, boxes)) tellLength(start)
  const head = boxes.filter(({ name }) => name === 'ftyp' || name === 'moov')
  return [...head.map(({ from, to }) => view.buffer.slice(from, to) as ArrayBuffer), ...content]
}

/**
 * Albums keep films with their head at the end, where players find it late on a slow line. In front of the pictures it
 * makes their places move by its own length.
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
  /** Where its content begins, behind size and name. */
  inner: number
  to: number
}
interface Track {
  id: number
  /** "vide" or "soun". */
  kind: string
  /** Units of its time in a second. */
  scale: number
  /** How long a sample lasts that doesn't say so itself. */
  usual: number
}
interface Film {
  view: DataView
  boxes: Box[]
  tracks: Track[]
  portions: Box[]
  /** The portions with what they describe. */
  content: Box[]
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
/** All boxes at the end of a way of names. */
const find = (view: DataView, [first, ...way]: string[], boxes: Box[]): Box[] =>
  boxes
    .filter(({ name }) => name === first)
    .flatMap((box) => (way.length ? find(view, way, boxesIn(view, box.inner, box.to)) : box))

/** A newer form of a box has longer times. */
const isLong = (view: DataView, { inner }: Box) => view.getUint8(inner) === 1
const flagsOf = (view: DataView, { inner }: Box) => view.getUint32(inner) & 0xffffff

function readFilm(view: DataView): Film {
  const boxes = boxesIn(view)
  const usual = new Map(
    find(view, ['moov', 'mvex', 'trex'], boxes).map(({ inner }) => [
      view.getUint32(inner + 4),
      view.getUint32(inner + 12),
    ]),
  )
  const tracks = find(view, ['moov', 'trak'], boxes).map((track) => {
    const parts = boxesIn(view, track.inner, track.to)
    const [head] = find(view, ['tkhd'], parts)
    const [time] = find(view, ['mdia', 'mdhd'], parts)
    const [{ inner }] = find(view, ['mdia', 'hdlr'], parts)
    const id = view.getUint32(head.inner + (isLong(view, head) ? 20 : 12))
    return {
      id,
      kind: String.fromCharCode(...[8, 9, 10, 11].map((at) => view.getUint8(inner + at))),
      scale: view.getUint32(time.inner + (isLong(view, time) ? 20 : 12)),
      usual: usual.get(id) ?? 0,
    }
  })
  const portions = boxes.filter(({ name }) => name === 'moof')
  if (!tracks.length || !portions.length) throw new Error('This film is not made of portions')
  return { view, boxes, tracks, portions, content: boxes.filter(({ name }) => name === 'moof' || name === 'mdat') }
}

/** Gives a portion its place among all: number, tracks and times. Tells when it ends, in seconds. */
function movePortion(
  { view, tracks, seconds, speed }: Film & FilmPiece,
  portion: Box,
  target: Track[],
  start: number,
  number: number,
): number {
  const parts = boxesIn(view, portion.inner, portion.to)
  for (const { inner } of find(view, ['mfhd'], parts)) view.setUint32(inner + 4, number)
  const ends = find(view, ['traf'], parts).map((traf) => {
    const inside = boxesIn(view, traf.inner, traf.to)
    const [head] = find(view, ['tfhd'], inside)
    const track = tracks.find(({ id }) => id === view.getUint32(head.inner + 4))!
    view.setUint32(head.inner + 4, target.find(({ kind }) => kind === track.kind)!.id)
    const pace = track.kind === 'vide' ? speed : 1

    const flags = flagsOf(view, head)
    const usualAt = head.inner + 8 + (flags & 1 ? 8 : 0) + (flags & 2 ? 4 : 0)
    if (flags & 8) view.setUint32(usualAt, view.getUint32(usualAt) / pace)
    const usual = flags & 8 ? view.getUint32(usualAt) : track.usual

    const [time] = find(view, ['tfdt'], inside)
    const begins = isLong(view, time) ? Number(view.getBigUint64(time.inner + 4)) : view.getUint32(time.inner + 4)
    const moved = Math.round(begins / pace + start * track.scale)
    if (isLong(view, time)) view.setBigUint64(time.inner + 4, BigInt(moved))
    else view.setUint32(time.inner + 4, moved)

    const most = speed > 1 && track.kind !== 'vide' ? seconds * track.scale - begins : Infinity
    const lasts = find(view, ['trun'], inside).reduce((sum, run) => sum + paced(view, run, { usual, pace, most }), 0)
    return (moved + lasts) / track.scale
  })
  return Math.max(0, ...ends)
}

/** Shortens the samples of a run by the pace, and leaves out what comes after the most time. Tells how long it lasts. */
function paced(view: DataView, run: Box, { usual, pace, most }: { usual: number; pace: number; most: number }): number {
  const flags = flagsOf(view, run)
  const count = view.getUint32(run.inner + 4)
  const first = run.inner + 8 + (flags & 1 ? 4 : 0) + (flags & 4 ? 4 : 0)
  const size = [0x100, 0x200, 0x400, 0x800].filter((flag) => flags & flag).length * 4
  let lasts = 0
  let kept = 0
  for (; kept < count && lasts < most; kept++) {
    const at = first + kept * size
    if (flags & 0x100) view.setUint32(at, view.getUint32(at) / pace)
    lasts += flags & 0x100 ? view.getUint32(at) : usual
  }
  view.setUint32(run.inner + 4, kept)
  return lasts
}

/** The places where a head tells how long film and tracks last: each takes seconds. */
function lengthsIn(view: DataView, boxes: Box[]) {
  const place =
    (box: Box, [short, long]: [number, number], scale: number) =>
    (seconds: number) => {
      const length = Math.round(seconds * scale)
      if (isLong(view, box)) view.setBigUint64(box.inner + long, BigInt(length))
      else view.setUint32(box.inner + short, length)
    }
  const scaleOf = (box: Box) => view.getUint32(box.inner + (isLong(view, box) ? 20 : 12))
  const [film] = find(view, ['moov', 'mvhd'], boxes)
  return [
    place(film, [16, 24], scaleOf(film)),
    ...find(view, ['moov', 'trak', 'tkhd'], boxes).map((box) => place(box, [20, 28], scaleOf(film))),
    ...find(view, ['moov', 'trak', 'mdia', 'mdhd'], boxes).map((box) => place(box, [16, 24], scaleOf(box))),
  ]
}
