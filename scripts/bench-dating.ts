/*
 * Compares opening a short and a very long dating conversation of the same user. All messages are
 * written before the app starts. Each conversation is then opened five times from the list, each
 * time after a reload and without cached messages, and the median counts. The limit isn't a fixed
 * time but twice the median of the short conversation, so the result depends little on the speed
 * of the computer.
 */
import type { Page } from 'playwright-core'
import { datingChats, SINGLE } from '../backend/lnq/chat'
import { userIdIn } from '../backend/shared/request/people'
import { transaction } from '../backend/shared/store'
import { seededPerson } from '../backend/seed/people'
import { single } from '../backend/seed/singles'

const [FEW, MANY] = [10, 10_000]

/** Checks that long dating conversations open as fast as short ones. */
export async function dating(phone: Page, appUrl: string): Promise<[what: string, value: string, limit: string][]> {
  const me = seededPerson(2)
  const conversations = [
    { peer: single('江河'), count: FEW },
    { peer: single('周末'), count: MANY },
  ]
  // One transaction per conversation. The messages all come from the same participant and are
  // numbered from 1, a minute apart, so the last one carries the number `count` and the current
  // time.
  for (const { peer, count } of conversations)
    transaction(() => {
      const participant = datingChats.session(me, SINGLE, peer.id, SINGLE)
      const start = Date.now() - count * 60_000
      for (let index = 1; index <= count; index++)
        datingChats.add(participant, { content: `第${index}句` }, start + index * 60_000)
    })

  await phone.goto(appUrl + '/#/pages-lnq/news/news')
  await phone.locator('.chat-row').first().waitFor()
  /** Returns the median of five attempts, in ms. */
  async function openingTime({ peer, count }: (typeof conversations)[number]) {
    const times: number[] = []
    for (let round = 0; round < 5; round++) {
      // Restart the app and delete its cached messages, which would be shown immediately.
      await phone.reload()
      // The list must be back before the cache is cleared and the clock starts; otherwise starting
      // the app would be measured as well.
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
            // Waits for the newest message at the end of the conversation. The character after the
            // number matters: 第10句 isn't contained in 第100句.
            while (![...document.querySelectorAll('.bubble')].at(-1)?.textContent?.includes(text))
              await new Promise(requestAnimationFrame)
            return performance.now() - started
          },
          { id: userIdIn('lnq', peer.id), text: `第${count}句` },
        ),
      )
      // Returns to the list, so that the reload of the next round starts there and not in the
      // conversation.
      await phone.goto(appUrl + '/#/pages-lnq/news/news')
    }
    // The third of five sorted times, which a single slow attempt can't shift far.
    return times.sort((a, b) => a - b)[2]
  }
  const [few, many] = [await openingTime(conversations[0]), await openingTime(conversations[1])]
  const what = `A dating conversation opens, with ${FEW} → ${MANY} messages`
  // If the short one takes 80 ms, the long one may take 160 ms.
  return [[what, `${few.toFixed(0)} → ${many.toFixed(0)} ms`, `${(2 * few).toFixed(0)} ms`]]
}
