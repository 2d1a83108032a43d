import { area, Refusal } from '../shared/request/area'
import { profiles } from '../shared/store/profiles'

const { route } = area('kvr')

const pieces = ['松风', '月下归舟', '远山钟声'].map((name, index) => ({
  id: String(index + 1),
  name,
  background: `/seed/sounds/altar-0${index + 1}.mp3`,
}))

/** Altar music settings. `yinyue` is 1 if the user has turned the music off. */
export const hearing = profiles<{ yinyue: 0 | 1; music: string }>('altar_music', { yinyue: 0, music: pieces[0].id })

route('GET background/music', ({ me }) => {
  const { music } = hearing.of(me.id)
  return pieces.map((piece) => ({ ...piece, moRen: piece.id === music ? 1 : 0 }))
})
route('GET user/updateMusic', ({ me, data }) => {
  const piece = pieces.find(({ id }) => id === String(data.music))
  if (!piece) throw new Refusal('该音乐已下架')
  hearing.change(me.id, { music: piece.id })
})
route('GET user/updateYinyue', ({ me, data }) => hearing.change(me.id, { yinyue: Number(data.yinyue) ? 1 : 0 }))
