/*
 * Fills one conversation with messages from both sides, then measures on a slowed-down phone how
 * long it takes to open it, to show a sent message and to scroll back. Both sides need a session
 * with mirrored roles and the same last argument, which the page's address repeats as
 * `operationId`. Opening and sending share one helper that watches the last bubble. Sending and
 * scrolling rely on the conversation that the first measurement has opened.
 */
import type { Page } from 'playwright-core'
import { userIdIn } from '../backend/shared/request/people'
import { transaction } from '../backend/shared/store'
import { seededPerson } from '../backend/seed/people'
import { servicesTalk } from '../backend/vq/chat'

const MESSAGES = 10_000
const [SEEKER, EMPLOYER] = [5, 3]

/** Measures a long conversation on a slow phone: opening, sending and scrolling. */
export async function conversation(
  phone: Page,
  appUrl: string,
  slowDown: (phone: Page) => Promise<unknown>,
  measureFrameRate: (phone: Page, ms: number) => Promise<string>,
): Promise<[what: string, value: string, limit: string][]> {
  const [me, peer] = [seededPerson(2), seededPerson(3)]
  const author = userIdIn('vq', peer.id)
  // The session of one side names the user id and role of the other; the next line swaps them.
  const participant = servicesTalk.session(me, SEEKER, author, EMPLOYER, 'bench')
  const otherParticipant = servicesTalk.session(peer, EMPLOYER, userIdIn('vq', me.id), SEEKER, 'bench')
  // Messages are a minute apart and the last one is a minute old, so a message sent during the
  // measurement is the newest.
  const start = Date.now() - MESSAGES * 60_000
  transaction(() => {
    for (let index = 0; index < MESSAGES; index++)
      servicesTalk.add(
        index % 2 ? participant : otherParticipant,
        { content: `第${index}条消息：明天下午见` },
        start + index * 60_000,
      )
  })

  await phone.goto(appUrl + '/#/pages-vq/message/leavetab')
  await phone.locator('.chat-row').first().waitFor()
  // Slowed down only now, so that loading the list of conversations doesn't take longer than
  // necessary.
  await slowDown(phone)
  /**
   * Returns the time from an action until the text is visible, in ms. `target` is a URL hash to open or a selector to
   * click.
   */
  const timeUntilShown = (target: string, text: string) =>
    phone.evaluate(
      async ({ target, text }) => {
        const started = performance.now()
        if (target.startsWith('#')) location.hash = target
        else document.querySelector<HTMLElement>(target)!.click()
        // Only the last bubble counts: the page has to show the end of the conversation, not just
        // some part of it. The check is repeated once per frame.
        while (![...document.querySelectorAll('.bubble')].at(-1)?.textContent?.includes(text))
          await new Promise(requestAnimationFrame)
        await new Promise(requestAnimationFrame)
        return performance.now() - started
      },
      { target, text },
    )
  const query = `author=${author}&shenfen=${SEEKER}&toshenfen=${EMPLOYER}&operationId=bench`
  // Messages are numbered from 0, so the last one is 第9999条.
  const openingTime = await timeUntilShown('#/pages-vq/message/privateChat?' + query, `第${MESSAGES - 1}条`)
  // The text is filled in before the clock starts, which leaves only the tap and its effects to be
  // timed.
  await phone.locator('.chat-composer textarea').fill('好的，准时到')
  const sendingTime = await timeUntilShown('.chat-composer .send', '好的，准时到')

  // Started without waiting, so that it runs during the scrolling below; its result is awaited in
  // the last row.
  const frameRate = measureFrameRate(phone, 3000)
  await phone.evaluate(async () => {
    const view = document.querySelector('.chat-view .scroll')!
    const end = performance.now() + 2900
    while (performance.now() < end) {
      // Moves 40 px towards older messages in each frame, so a phone that draws fewer frames also
      // scrolls less far.
      view.scrollTop -= 40
      await new Promise(requestAnimationFrame)
    }
  })
  const what = `Conversation of ${MESSAGES} messages, processor four times slower: `
  return [
    [what + 'opens', `${openingTime.toFixed(0)} ms`, '1500 ms'],
    [what + 'shows a sent message', `${sendingTime.toFixed(0)} ms`, '400 ms'],
    [what + 'scrolls back', await frameRate, '50 frames/s'],
  ]
}
