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
  address: string,
  slow: (phone: Page) => Promise<unknown>,
  frames: (phone: Page, ms: number) => Promise<string>,
): Promise<[what: string, value: string, limit: string][]> {
  const [me, peer] = [seededPerson(2), seededPerson(3)]
  const author = userIdIn('vq', peer.id)
  const seat = servicesTalk.session(me, SEEKER, author, EMPLOYER, 'bench')
  const other = servicesTalk.session(peer, EMPLOYER, userIdIn('vq', me.id), SEEKER, 'bench')
  const start = Date.now() - MESSAGES * 60_000
  transaction(() => {
    for (let place = 0; place < MESSAGES; place++)
      servicesTalk.add(place % 2 ? seat : other, { content: `第${place}条消息：明天下午见` }, start + place * 60_000)
  })

  await phone.goto(address + '/#/pages-vq/message/leavetab')
  await phone.locator('.chat-row').first().waitFor()
  await slow(phone)
  /**
   * Returns the time from an action until the text is visible, in ms. `begin` is a URL hash to open or a selector to
   * click.
   */
  const until = (begin: string, text: string) =>
    phone.evaluate(
      async ({ begin, text }) => {
        const started = performance.now()
        if (begin.startsWith('#')) location.hash = begin
        else document.querySelector<HTMLElement>(begin)!.click()
        while (![...document.querySelectorAll('.bubble')].at(-1)?.textContent?.includes(text))
          await new Promise(requestAnimationFrame)
        await new Promise(requestAnimationFrame)
        return performance.now() - started
      },
      { begin, text },
    )
  const query = `author=${author}&shenfen=${SEEKER}&toshenfen=${EMPLOYER}&operationId=bench`
  const opened = await until('#/pages-vq/message/privateChat?' + query, `第${MESSAGES - 1}条`)
  await phone.locator('.chat-composer textarea').fill('好的，准时到')
  const taken = await until('.chat-composer .send', '好的，准时到')

  const scrolled = frames(phone, 3000)
  await phone.evaluate(async () => {
    const window = document.querySelector('.chat-view .scroll')!
    const end = performance.now() + 2900
    while (performance.now() < end) {
      window.scrollTop -= 40
      await new Promise(requestAnimationFrame)
    }
  })
  const what = `Conversation of ${MESSAGES} messages, processor four times slower: `
  return [
    [what + 'opens', `${opened.toFixed(0)} ms`, '1500 ms'],
    [what + 'takes a message', `${taken.toFixed(0)} ms`, '400 ms'],
    [what + 'scrolls back', await scrolled, '50 frames/s'],
  ]
}
