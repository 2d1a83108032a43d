import { errorMessage, isRefusal } from '@/common/answers'
import { userStorage } from '@/common/user-storage'
import { isGuest } from '@/common/session'
import { currentPage, navigateTo } from '@/platform/navigation'
import { openSheet } from '@/platform/sheets'
import { useUserStore } from '@/store/user'
import { grabBall, isshowthrowBall } from '@/utils/api-lnq'
import BallFilm from './ball-film.vue'

const [MAN, WOMAN] = [1, 2]
/** The minimum time between two requests, in ms. */
const PAUSE = 7_200_000

declare module '@/platform/storage' {
  interface Stored {
    /** The time of the last request, in ms. */
    [asked: `ball_api_last_time_${string}`]: number
  }
}

/** The result of a man's attempt until it is shown. `hers` is the id of the woman whose ball he has caught. */
let reached: { by: string; hers: string; caught: boolean } | undefined

/** A daily game: a woman can throw a ball, and a man can try to catch one. */
export async function playBall() {
  const user = useUserStore()
  const userId = String(user.userInfo?.userId ?? '')
  const gender = Number(user.userInfo?.gender)
  if (isGuest() || !userId || ![MAN, WOMAN].includes(gender)) return
  const key = `ball_api_last_time_${gender === WOMAN ? 'throw' : 'grab'}_${userId}` as const
  const page = currentPage()
  if (reached?.by !== userId) {
    reached = undefined
    if (Date.now() - Number(userStorage.get(key)) < PAUSE) return
    if (!(await (gender === WOMAN ? mayThrow() : reach(userId)))) return
    userStorage.set(key, Date.now())
  }
  // If another page is open by now, the game is shown later.
  if (currentPage() !== page) return gender === WOMAN ? userStorage.remove(key) : undefined

  const { hers = '', caught = false } = reached ?? {}
  reached = undefined
  await openSheet(
    BallFilm,
    { throws: gender === WOMAN, caught, toProfile: Boolean(hers) },
    { from: 'full', dismissed: null },
  )
  user.markVideoWatchedToday(userId)
  if (hers && currentPage() === page) void navigateTo('/pages-lnq/index/userDetail', { userId: hers })
}

async function mayThrow(): Promise<boolean> {
  const response = await isshowthrowBall().catch(() => undefined)
  return [1, '1', true, 'true'].includes(response?.data as never)
}
async function reach(by: string): Promise<boolean> {
  try {
    reached = { by, hers: String((await grabBall()).data ?? ''), caught: true }
  } catch (error) {
    // There is nothing to show without a response, or if the user can't take part.
    if (!isRefusal(error) || /今[日天]已抢过|未设置性别|只能由/.test(errorMessage(error))) return false
    reached = { by, hers: '', caught: false }
  }
  return true
}
