import { inject, onBeforeUnmount, onMounted, watch } from 'vue'
import type { Page } from '@/platform/navigation'

/** Often enough for a flame to live, seldom enough for a phone to stay cool. */
const BEAT = 180

type Move = (beat: number) => void
const moves = new Set<Move>()
let timer: ReturnType<typeof setInterval> | undefined
let beat = 0

/** All that moves does so at once: the screen is drawn once for all of it. */
function tick() {
  if (document.hidden) return
  beat++
  for (const move of moves) move(beat)
}
function start(move: Move) {
  moves.add(move)
  timer ??= setInterval(tick, BEAT)
}
function stop(move: Move) {
  moves.delete(move)
  if (moves.size) return
  clearInterval(timer)
  timer = undefined
}

/** Moves something a little, again and again, while its page is shown. */
export function useMovement(move: Move) {
  const page = inject<Page>('page')!
  onMounted(() => page.shown && start(move))
  watch(
    () => page.shown,
    (shown) => (shown ? start : stop)(move),
  )
  onBeforeUnmount(() => stop(move))
}
