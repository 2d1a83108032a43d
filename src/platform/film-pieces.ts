import {
  BlobSource,
  BufferTarget,
  EncodedAudioPacketSource,
  EncodedPacketSink,
  EncodedVideoPacketSource,
  Input,
  MP4,
  Mp4OutputFormat,
  Output,
  WEBM,
  WebMOutputFormat,
  type EncodedPacket,
  type InputTrack,
} from 'mediabunny'

export interface FilmPiece {
  file: Blob
  /** The playing time at `speed`, in seconds. */
  seconds: number
  /** How many times faster the pictures are played. The sound keeps its speed and is cut off. */
  speed: number
}

/** Joins all pieces into one video, without encoding it again. */
export async function joinPieces(pieces: FilmPiece[]): Promise<Blob> {
  const films = await Promise.all(
    pieces.map(async ({ file, ...piece }) => {
      const { pictures, sound } = await read(file)
      if (!pictures) throw new Error('This piece has no pictures')
      return { ...piece, pictures, sound }
    }),
  )
  const { type } = pieces[0].file
  const sound = films.find(({ sound }) => sound)?.sound
  const target = new BufferTarget()
  const format = type === 'video/webm' ? new WebMOutputFormat() : new Mp4OutputFormat()
  const output = new Output({ format, target })
  const pictureTrack = new EncodedVideoPacketSource(films[0].pictures.codec!)
  output.addVideoTrack(pictureTrack)
  const soundTrack = sound && new EncodedAudioPacketSource(sound.codec!)
  if (soundTrack) output.addAudioTrack(soundTrack)
  await output.start()
  let start = 0
  for (const { pictures, sound, seconds, speed } of films) {
    let end = start
    const place = ({ timestamp, duration }: EncodedPacket, pace: number) => {
      const placed = { timestamp: start + timestamp / pace, duration: duration / pace }
      end = Math.max(end, placed.timestamp + placed.duration)
      return placed
    }
    const [pictureConfig, soundConfig] = [await pictures.getDecoderConfig(), await sound?.getDecoderConfig()]
    for await (const packet of packetsOf(pictures))
      await pictureTrack.add(packet.clone(place(packet, speed)), { decoderConfig: pictureConfig! })
    for await (const packet of sound ? packetsOf(sound) : []) {
      // Skips packets that only initialise the decoder.
      if (packet.timestamp < 0) continue
      if (speed > 1 && packet.timestamp >= seconds) break
      await soundTrack!.add(packet.clone(place(packet, 1)), { decoderConfig: soundConfig! })
    }
    start = end
  }
  await output.finalize()
  return new Blob([target.buffer!], { type })
}

/**
 * Yields the packets of a track. Some recorders write the end of a video twice, so this stops where the packets start
 * to repeat.
 */
async function* packetsOf(track: InputTrack) {
  let latest = -Infinity
  for await (const packet of new EncodedPacketSink(track).packets()) {
    if (packet.type === 'key' && packet.timestamp <= latest) return
    latest = Math.max(latest, packet.timestamp)
    yield packet
  }
}

/**
 * Whether a recording has pictures. It has none if it was stopped immediately. Unreadable files count as having some,
 * as they may still be playable.
 */
export async function hasPictures(film: Blob): Promise<boolean> {
  if (!film.size) return false
  return read(film).then(
    ({ pictures }) => Boolean(pictures),
    () => true,
  )
}

/** Returns the tracks of a video that aren't empty. Phones may add an empty sound track, for example during a call. */
async function read(film: Blob) {
  const input = new Input({ source: new BlobSource(film), formats: [MP4, WEBM] })
  const filled = async <Track extends InputTrack>(track: Track | null) =>
    track && (await new EncodedPacketSink(track).getFirstPacket({ metadataOnly: true })) ? track : undefined
  return {
    pictures: await filled(await input.getPrimaryVideoTrack()),
    sound: await filled(await input.getPrimaryAudioTrack()),
  }
}
