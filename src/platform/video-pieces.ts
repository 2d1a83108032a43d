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

export interface VideoPiece {
  file: Blob
  /** The playing time at `speed`, in seconds. */
  seconds: number
  /** Speed of the pictures; 1 is normal. The sound always keeps its speed, and is cut off in faster pieces. */
  speed: number
}

/** Joins videos without encoding them again. */
export async function joinPieces(pieces: VideoPiece[]): Promise<Blob> {
  const videos = await Promise.all(
    pieces.map(async ({ file, ...piece }) => {
      const { pictures, sound } = await tracksOf(file)
      if (!pictures) throw new Error('This piece has no pictures')
      return { ...piece, pictures, sound }
    }),
  )
  const { type } = pieces[0].file
  const sound = videos.find(({ sound }) => sound)?.sound
  const target = new BufferTarget()
  const format = type === 'video/webm' ? new WebMOutputFormat() : new Mp4OutputFormat()
  const output = new Output({ format, target })
  const pictureTrack = new EncodedVideoPacketSource(videos[0].pictures.codec!)
  output.addVideoTrack(pictureTrack)
  const soundTrack = sound && new EncodedAudioPacketSource(sound.codec!)
  if (soundTrack) output.addAudioTrack(soundTrack)
  await output.start()
  let start = 0
  for (const { pictures, sound, seconds, speed } of videos) {
    let end = start
    const shiftedTimes = ({ timestamp, duration }: EncodedPacket, pace: number) => {
      const times = { timestamp: start + timestamp / pace, duration: duration / pace }
      end = Math.max(end, times.timestamp + times.duration)
      return times
    }
    const [pictureConfig, soundConfig] = [await pictures.getDecoderConfig(), await sound?.getDecoderConfig()]
    for await (const packet of packetsOf(pictures))
      await pictureTrack.add(packet.clone(shiftedTimes(packet, speed)), { decoderConfig: pictureConfig! })
    for await (const packet of sound ? packetsOf(sound) : []) {
      // Skips packets that only initialise the decoder.
      if (packet.timestamp < 0) continue
      if (speed > 1 && packet.timestamp >= seconds) break
      await soundTrack!.add(packet.clone(shiftedTimes(packet, 1)), { decoderConfig: soundConfig! })
    }
    start = end
  }
  await output.finalize()
  return new Blob([target.buffer!], { type })
}

/** Yields the packets of a track. Some recorders write the end twice, so this stops before the repetition. */
async function* packetsOf(track: InputTrack) {
  let latest = -Infinity
  for await (const packet of new EncodedPacketSink(track).packets()) {
    if (packet.type === 'key' && packet.timestamp <= latest) return
    latest = Math.max(latest, packet.timestamp)
    yield packet
  }
}

/** Whether a recording has pictures. Unreadable files count as having some, as they may still be playable. */
export async function hasPictures(video: Blob): Promise<boolean> {
  if (!video.size) return false
  return tracksOf(video).then(
    ({ pictures }) => Boolean(pictures),
    () => true,
  )
}

/** Leaves out empty tracks, as phones may add an empty sound track, for example during a call. */
async function tracksOf(video: Blob) {
  const input = new Input({ source: new BlobSource(video), formats: [MP4, WEBM] })
  const nonEmptyTrack = async <Track extends InputTrack>(track: Track | null) =>
    track && (await new EncodedPacketSink(track).getFirstPacket({ metadataOnly: true })) ? track : undefined
  return {
    pictures: await nonEmptyTrack(await input.getPrimaryVideoTrack()),
    sound: await nonEmptyTrack(await input.getPrimaryAudioTrack()),
  }
}
