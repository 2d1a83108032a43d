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
  type InputAudioTrack,
  type InputTrack,
  type InputVideoTrack,
} from 'mediabunny'

export interface Recording {
  file: Blob
  pictures: InputVideoTrack
  /** A phone that is rung up may record none. */
  sound?: InputAudioTrack
}
export interface FilmPiece extends Recording {
  /** As it is shown. */
  seconds: number
  /** How many times faster than it was filmed. Its sound keeps its pace, and ends with the pictures. */
  speed: number
}

/** One film of all pieces. No picture is drawn anew: each only gets another time. */
export async function joinPieces(pieces: FilmPiece[]): Promise<Blob> {
  const [{ file, pictures }] = pieces
  const { type } = file
  const sound = pieces.find(({ sound }) => sound)?.sound
  const target = new BufferTarget()
  const format = type === 'video/webm' ? new WebMOutputFormat() : new Mp4OutputFormat()
  const output = new Output({ format, target })
  const pictureTrack = new EncodedVideoPacketSource(pictures.codec!)
  output.addVideoTrack(pictureTrack)
  const soundTrack = sound && new EncodedAudioPacketSource(sound.codec!)
  if (soundTrack) output.addAudioTrack(soundTrack)
  await output.start()
  let start = 0
  for (const { pictures, sound, seconds, speed } of pieces) {
    let end = start
    const place = ({ timestamp, duration }: EncodedPacket, pace: number) => {
      const placed = { timestamp: start + timestamp / pace, duration: duration / pace }
      end = Math.max(end, placed.timestamp + placed.duration)
      return placed
    }
    const [pictureConfig, soundConfig] = [await pictures.getDecoderConfig(), await sound?.getDecoderConfig()]
    for await (const packet of new EncodedPacketSink(pictures).packets())
      await pictureTrack.add(packet.clone(place(packet, speed)), { decoderConfig: pictureConfig! })
    for await (const packet of sound ? new EncodedPacketSink(sound).packets() : []) {
      // What only prepares the sound lies before its beginning.
      if (packet.timestamp < 0) continue
      if (speed > 1 && packet.timestamp >= seconds) break
      await soundTrack!.add(packet.clone(place(packet, 1)), { decoderConfig: soundConfig! })
    }
    start = end
  }
  await output.finalize()
  return new Blob([target.buffer!], { type })
}

/** What can become a piece of a film. Nothing without a picture: who stops at once has recorded sound only. */
export async function readRecording(file: Blob): Promise<Recording | undefined> {
  const input = new Input({ source: new BlobSource(file), formats: [MP4, WEBM] })
  const pictures = await filled(await input.getPrimaryVideoTrack())
  return pictures && { file, pictures, sound: await filled(await input.getPrimaryAudioTrack()) }
}
const filled = async <Track extends InputTrack>(track: Track | null) =>
  track && (await new EncodedPacketSink(track).getFirstPacket()) ? track : undefined
