import { reactive } from 'vue'
import { currentPage } from '@/platform/navigation'
import { playSound, stopSound } from '@/platform/sound'

/** The voice messages of one page: one is played at a time, a second tap stops it, and so does leaving the page. */
export function audioPlayer() {
  const player = reactive({
    /** Which message is heard now. */
    playing: '' as string | number,
    toggle(id: string | number, url: string) {
      const stops = player.playing === id
      stopSound()
      if (stops) return
      player.playing = id
      playSound(url, () => (player.playing = ''))
    },
  })
  currentPage().onHide(stopSound)
  return player
}
