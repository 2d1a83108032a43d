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
} from 'mediabunny'

export interface FilmPiece {
  file: Blob
  /** As it is shown. */
  seconds: number
  /** How many times faster than it was filmed. Its sound keeps its pace, and ends with the pictures. */
  speed: number
}

/** One film of all pieces. No picture is drawn anew: each only gets another time. */
export async function joinPieces(pieces: FilmPiece[]): Promise<Blob> {
  const films = await Promise.all(pieces.map(read))
  const [{ pictures, sound }] = films
  const { type } = pieces[0].file
  const target = new BufferTarget()
  const format = type === 'video/webm' ? new WebMOutputFormat() : new Mp4OutputFormat()
  const output = new Output({ format, target })
  const [pictureTrack, soundTrack] = [
    new EncodedVideoPacketSource(pictures.codec!),
    new EncodedAudioPacketSource(sound.codec!),
  ]
  output.addVideoTrack(pictureTrack)
  output.addAudioTrack(soundTrack)
  await output.start()
  let start = 0
  for (const { pictures, sound, seconds, speed } of films) {
    let end = start
    const place = ({ timestamp, duration }: EncodedPacket, pace: number) => {
      const placed = { timestamp: start + timestamp / pace, duration: duration / pace }
      end = Math.max(end, placed.timestamp + placed.duration)
      return placed
    }
    const [pictureConfig, soundConfig] = [await pictures.getDecoderConfig(), await sound.getDecoderConfig()]
    for await (const packet of new EncodedPacketSink(pictures).packets())
      await pictureTrack.add(packet.clone(place(packet, speed)), { decoderConfig: pictureConfig! })
    for await (const packet of new EncodedPacketSink(sound).packets()) {
      // What only prepares the sound lies before its beginning.
      if (packet.timestamp < 0) continue
      if (speed > 1 && packet.timestamp >= seconds) break
      await soundTrack.add(packet.clone(place(packet, 1)), { decoderConfig: soundConfig! })
    }
    start = end
  }
  await output.finalize()
  return new Blob([target.buffer!], { type })
}

async function read(piece: FilmPiece) {
  const input = new Input({ source: new BlobSource(piece.file), formats: [MP4, WEBM] })
  const [pictures, sound] = [await input.getPrimaryVideoTrack(), await input.getPrimaryAudioTrack()]
  if (!pictures || !sound) throw new Error('This film has no pictures or no sound')
  return { ...piece, pictures, sound }
}
