import type { Page } from 'playwright-core'
import { datingChats, SINGLE } from '../backend/lnq/chat'
import { userIdIn } from '../backend/shared/request/people'
import { transaction } from '../backend/shared/store'
import { seededPerson } from '../backend/seed/people'
import { single } from '../backend/seed/singles'

const [FEW, MANY] = [10, 10_000]

/** Checks that long dating conversations open as fast as short ones. */
export async function dating(phone: Page, address: string): Promise<[what: string, value: string, limit: string][]> {
  const me = seededPerson(2)
  const talks = [
    { peer: single('江河'), count: FEW },
    { peer: single('周末'), count: MANY },
  ]
  for (const { peer, count } of talks)
    transaction(() => {
      const seat = datingChats.session(me, SINGLE, peer.id, SINGLE)
      const start = Date.now() - count * 60_000
      for (let place = 1; place <= count; place++)
        datingChats.add(seat, { content: `第${place}句` }, start + place * 60_000)
    })

  await phone.goto(address + '/#/pages-lnq/news/news')
  await phone.locator('.chat-row').first().waitFor()
  /** Returns the median of five attempts, in ms. */
  async function opening({ peer, count }: (typeof talks)[number]) {
    const times: number[] = []
    for (let round = 0; round < 5; round++) {
      // Restart the app and delete its cached messages, which would be shown immediately.
      await phone.reload()
      await phone.locator('.chat-row').first().waitFor()
      await phone.evaluate(() =>
        Object.keys(localStorage)
          .filter((key) => key.startsWith('chat_'))
          .forEach((key) => localStorage.removeItem(key)),
      )
      times.push(
        await phone.evaluate(
          async ({ id, text }) => {
            const started = performance.now()
            location.hash = `#/pages-lnq/news/chatFrame/chatFrame?recvId=${id}`
            while (![...document.querySelectorAll('.bubble')].at(-1)?.textContent?.includes(text))
              await new Promise(requestAnimationFrame)
            return performance.now() - started
          },
          { id: userIdIn('lnq', peer.id), text: `第${count}句` },
        ),
      )
      await phone.goto(address + '/#/pages-lnq/news/news')
    }
    return times.sort((a, b) => a - b)[2]
  }
  const [few, many] = [await opening(talks[0]), await opening(talks[1])]
  const what = `A dating conversation opens, with ${FEW} → ${MANY} messages`
  return [[what, `${few.toFixed(0)} → ${many.toFixed(0)} ms`, `${(2 * few).toFixed(0)} ms`]]
}
