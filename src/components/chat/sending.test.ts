/*
 * Sends a hundred random texts over a simulated bad network and checks that the backend's log
 * holds each of them once and in order. `behindBadNetwork` delays, repeats and drops the frames of
 * connections opened while `isBad` is set. The test sends a text again until `send` succeeds or a
 * `textArrived` broadcast empties `field`, and then reads the log back page by page. The choices
 * come from `random`, so a seed repeats them.
 */
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { createBackend } from '../../../backend/app'
import { onBroadcast } from '@/common/handover'
import { userId } from '@/common/session'
import { flush, openApp, otherUsers } from '../../../test/app'
import type { BackendConnection } from '../../../test/world'
import { chatLogSocket } from './chatLogSocket'

/** The random numbers are the same in each run. Set `SEED` for others. */
let seed = Number(process.env.SEED ?? 1)
const random = () => {
  // The product stays below 2^53, so it is exact. A seed of 0 would stay 0 and make each number 0.
  seed = (seed * 48_271) % 2_147_483_647
  return seed / 2_147_483_647
}
const chance = (probability: number) => random() < probability
const pick = <T>(values: T[]) => values[Math.floor(random() * values.length)]

/** Changes texts like some backends: masks words, escapes "&", removes hosts, and replaces empty texts with `null`. */
const changed = (frame: string) =>
  frame
    .replaceAll('坏蛋', '**')
    .replaceAll('&', '&amp;')
    .replaceAll('https://a.cn', '')
    .replaceAll('"content":""', '"content":null')

let isBad = false
/** A backend behind a bad network: frames are late or repeated, and connections end, sometimes without an event. */
function behindBadNetwork(backend: BackendConnection): BackendConnection {
  return {
    fetch: backend.fetch,
    connect(path, token, device, peer) {
      // Read when connecting, so a connection opened while `isBad` was set keeps its faults after
      // the flag is cleared.
      if (!isBad) return backend.connect(path, token, device, peer)
      if (chance(0.1)) return
      let isDead = false
      const travels = () => {
        let arrival = 0
        return (arrive: () => void) => {
          // Frames may be late but don't overtake each other. If one sent at 0 ms arrives at 5000,
          // one sent at 100 with a delay of 200 also arrives at 5000, not at 300.
          arrival = Math.max(arrival, Date.now() + (chance(0.1) ? random() * 8000 : random() * 300))
          setTimeout(arrive, arrival - Date.now())
        }
      }
      const [up, down] = [travels(), travels()]
      const receiver = backend.connect(path, token, device, {
        send: (text) =>
          down(() => {
            for (let copy = chance(0.1) ? 2 : 1; copy && !isDead; copy--) peer.send(changed(text))
          }),
        ping: (arrived) => down(() => isDead || up(arrived)),
        close: () => down(peer.close),
      })
      if (!receiver) return
      // The connection ends within 40 seconds. In half of the cases the app isn't told and has to
      // notice the silence itself.
      const dies = setTimeout(() => {
        isDead = true
        if (chance(0.5)) peer.close()
      }, random() * 40_000)
      return {
        // The app may send frames on a dead connection. Half of them still arrive.
        message: (text) => (isDead && chance(0.5) ? undefined : up(() => receiver.message(text))),
        closed() {
          isDead = true
          clearTimeout(dies)
          up(receiver.closed)
        },
      }
    },
  }
}

test('on a bad connection, each message arrives once', async () => {
  await openApp('/pages-vq/message/leavetab', { as: 2, at: behindBadNetwork(createBackend(':memory:')) })
  const employer = await otherUsers().logIn(3)
  const conversation = {
    area: 'vq',
    peer: employer.map.vqappUserId,
    myType: 5,
    yourType: 3,
    operation: 'walk',
  } as const
  const me = userId('vq')
  const { data } = await employer.request('vqapp/chat/getSession', {
    fromType: 3,
    toType: 5,
    toMemberId: me,
    operationId: 'walk',
  })
  const openOtherLog = () =>
    otherUsers().open(`vaxi-api/vqapp/websocket/chatLog/${employer.map.vqappUserId}/${data.sessionId}`, employer.token)
  const otherPhone = openOtherLog()

  // Stands for the input field. A text can arrive although its `send` failed or its log was
  // replaced, and then the broadcast empties the field so that the loop below doesn't send it
  // again.
  let field = ''
  onBroadcast('textArrived', ({ text }) => {
    if (text === field) field = ''
  })
  let scope = effectScope()
  const openLog = () => {
    scope.stop()
    scope = effectScope()
    const log = scope.run(() => chatLogSocket(conversation))!
    log.open()
    return log
  }
  /** Waits for the end of a request, and advances the clock. */
  const untilDone = async (request: Promise<boolean>) => {
    const isDone = request.then(() => true)
    // Advances the clock by 200 ms per round, because the request may itself wait for timers. A
    // rejected request ends the loop with its error.
    while (!(await Promise.race([isDone, flush(200).then(() => false)])));
    return request
  }
  const texts: string[] = []
  isBad = true
  let log = openLog()
  for (let turn = 0; turn < 100; turn++) {
    texts.push((field = pick(['好', '在吗', '坏蛋', '你 & 我', '看https://a.cn/b'])))
    while (field) {
      const text = field
      const sent = log.send(text).then((isSent) => {
        if (isSent) field = ''
        return isSent
      })
      if (chance(0.1)) {
        await flush(random() * 3000)
        log = openLog()
        await flush(random() * 3000)
      } else if (chance(0.1)) {
        // Another page opens before the message arrives.
        log.close()
        await untilDone(sent)
        log.open()
      } else await untilDone(sent)
      if (chance(0.3)) await flush(random() * 10_000)
    }
    if (chance(0.1)) {
      texts.push('')
      while (!(await untilDone(log.send('', { title: '', flag: 4 }))));
    }
    // The same text as one of the user's own, so a message from the other side could be mistaken
    // for the echo of a sent one.
    if (chance(0.3)) otherPhone.send({ flag: 0, title: '好', content: '好' })
    if (chance(0.1)) await flush(random() * 60_000)
  }
  isBad = false
  await flush(20_000)
  const received: { content: string; fromMemberId: string }[] = []
  const reader = openOtherLog()
  // Starts with the first frame and asks for older messages by the number already received, until
  // a page is empty. Older pages go in front, which keeps the order.
  for (let frame = reader.frames[0]; frame.length; frame = reader.frames.at(-1).older) {
    received.unshift(...frame)
    reader.send({ older: received.length })
  }
  expect(received.filter(({ fromMemberId }) => fromMemberId === me).map(({ content }) => content)).toEqual(texts)
  scope.stop()
})
