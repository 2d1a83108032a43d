import { flush } from './app'

/** Holds the voice button of a conversation for five seconds. `recordSound` has to be mocked. */
export async function recordVoice() {
  const button = document.querySelector('.voice-button')!
  Object.assign(button, { setPointerCapture() {} })
  button.dispatchEvent(new Event('pointerdown'))
  await flush(5000)
  button.dispatchEvent(new Event('pointerup'))
  await flush(500)
}
