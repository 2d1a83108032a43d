import { errorMessage, isRefusal } from '@/common/responses'
import { userStorage } from '@/common/user-storage'
import { isGuest } from '@/common/session'
import { currentPage, navigateTo } from '@/platform/navigation'
import { openSheet } from '@/platform/sheets'
import { useUserStore } from '@/store/user'
import { grabBall, isshowthrowBall } from '@/utils/api-lnq'
import BallVideo from './ball-video.vue'

const [MAN, WOMAN] = [1, 2]
const MIN_INTERVAL_MS = 7_200_000

declare module '@/platform/storage' {
  interface Stored {
    /** Unix time of the user's last game, in ms. */
    [asked: `ball_api_last_time_${string}`]: number
  }
}

/** The result of an attempt to catch the ball. `throwerId` is empty if the attempt has failed. */
let catchResult: { userId: string; throwerId: string; hasCaught: boolean } | undefined

/** A daily game: women throw a ball, and men try to catch one. */
export async function playBall() {
  const user = useUserStore()
  const userId = String(user.userInfo?.userId ?? '')
  const gender = Number(user.userInfo?.gender)
  if (isGuest() || !userId || ![MAN, WOMAN].includes(gender)) return
  const key = `ball_api_last_time_${gender === WOMAN ? 'throw' : 'grab'}_${userId}` as const
  const page = currentPage()
  if (catchResult?.userId !== userId) {
    catchResult = undefined
    if (Date.now() - Number(userStorage.get(key)) < MIN_INTERVAL_MS) return
    if (!(await (gender === WOMAN ? canThrow() : tryToCatch(userId)))) return
    userStorage.set(key, Date.now())
  }
  // If the user has opened another page, the game is shown later.
  if (currentPage() !== page) return gender === WOMAN ? userStorage.remove(key) : undefined

  const { throwerId = '', hasCaught = false } = catchResult ?? {}
  catchResult = undefined
  await openSheet(
    BallVideo,
    { isThrower: gender === WOMAN, hasCaught, opensProfile: Boolean(throwerId) },
    { from: 'full', dismissValue: null },
  )
  user.markVideoWatchedToday(userId)
  if (throwerId && currentPage() === page) void navigateTo('/pages-lnq/index/userDetail', { userId: throwerId })
}

async function canThrow(): Promise<boolean> {
  const response = await isshowthrowBall().catch(() => undefined)
  return [1, '1', true, 'true'].includes(response?.data as never)
}
async function tryToCatch(userId: string): Promise<boolean> {
  try {
    catchResult = { userId, throwerId: String((await grabBall()).data ?? ''), hasCaught: true }
  } catch (error) {
    // Nothing to show if the user can't take part or the response was lost.
    if (!isRefusal(error) || /今[日天]已抢过|未设置性别|只能由/.test(errorMessage(error))) return false
    catchResult = { userId, throwerId: '', hasCaught: false }
  }
  return true
}
