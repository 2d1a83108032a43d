/*
 * Lets each user choose one of three fixed background tracks and turn the music off. Both choices
 * live in `musicSettings`, keyed by the user's id, and start with the first track and the music
 * on.
 */
import { area, Refusal } from '../shared/request/area'
import { profiles } from '../shared/store/profiles'

const { route } = area('kvr')

const tracks = ['松风', '月下归舟', '远山钟声'].map((name, index) => ({
  id: String(index + 1),
  name,
  background: `/seed/sounds/altar-0${index + 1}.mp3`,
}))

/** `yinyue` is 1 if the user has turned the music off. */
export const musicSettings = profiles<{ yinyue: 0 | 1; music: string }>('altar_music', {
  yinyue: 0,
  music: tracks[0].id,
})

route('GET background/music', ({ me }) => {
  const { music } = musicSettings.of(me.id)
  return tracks.map((track) => ({ ...track, moRen: track.id === music ? 1 : 0 }))
})
route('GET user/updateMusic', ({ me, data }) => {
  // Ids are compared as text, so 2 and "2" both find the second track.
  const track = tracks.find(({ id }) => id === String(data.music))
  if (!track) throw new Refusal('该音乐已下架')
  musicSettings.change(me.id, { music: track.id })
})
route('GET user/updateYinyue', ({ me, data }) => musicSettings.change(me.id, { yinyue: Number(data.yinyue) ? 1 : 0 }))
