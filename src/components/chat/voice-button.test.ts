/*
 * Checks when a recording is sent and when the encoder is loaded. The fake `recordSound` hands its
 * `onLost` callback to `phone.interrupt`, so that the test can end a recording as the phone would,
 * and counts cancellations instead of recording anything.
 */
import { expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { flush } from '../../../test/app'
import { openComponent } from '../../../test/component'
import { loadEncoder } from '@/platform/sound'
import chatComposer from './chat-composer.vue'
import voiceButton from './voice-button.vue'

const phone = vi.hoisted(() => ({ interrupt: () => {}, cancelled: 0 }))
vi.mock('@/platform/sound', () => ({
  loadEncoder: vi.fn(async () => {}),
  recordSound: async (onLost: () => void) => {
    phone.interrupt = onLost
    return { stop: async () => new File([], 'sound.mp3'), cancel: () => phone.cancelled++ }
  },
}))

test('a voice message is only sent when the button is released, not after an interruption', async () => {
  storage.set('permission:microphone', 'granted')
  const recorded = vi.fn()
  await openComponent(voiceButton, { maxSeconds: 60, onRecorded: recorded })
  const button = document.querySelector('button')!
  Object.assign(button, { setPointerCapture() {} })
  const finger = async (event: string) => {
    button.dispatchEvent(new Event(event))
    await flush()
  }
  const interruptions = [
    () => finger('pointercancel'),
    () => phone.interrupt(),
    () => document.dispatchEvent(new Event('visibilitychange')),
  ]
  // The finger is still lifted after each interruption. That `pointerup` must not send the
  // recording that was just cancelled.
  for (const interrupt of interruptions) {
    await finger('pointerdown')
    await flush(5000)
    await interrupt()
    await finger('pointerup')
  }
  // One cancellation for each of the three interruptions, so the later `pointerup` doesn't cancel
  // again.
  expect(phone.cancelled).toBe(3)
  expect(recorded).not.toHaveBeenCalled()

  // An uninterrupted press shows that the button still works afterwards. The 5000 ms on the clock
  // become the 5 seconds passed to `onRecorded`.
  await finger('pointerdown')
  await flush(5000)
  await finger('pointerup')
  expect(recorded).toHaveBeenCalledWith(expect.any(File), 5)
})

test('the encoder is loaded with the conversation, so that recording also works without a connection', async () => {
  await openComponent(chatComposer, { send: () => true, maxVoiceSeconds: 60 })
  expect(loadEncoder).toHaveBeenCalledOnce()
})
