import { ref } from 'vue'

/**
 * What has happened since the last tap. "answered": the backend has responded to a request that may change data.
 * "reported": a message has been shown since that response. In this state, `toastError` hides network errors, as they
 * could be mistaken for the result of a change.
 */
let outcome: 'none' | 'answered' | 'reported' = 'none'
let isRefused = false
for (const touch of ['pointerdown', 'click', 'keydown'])
  document.addEventListener(
    touch,
    () => {
      outcome = 'none'
      isRefused = false
    },
    true,
  )

/**
 * The number of taps that led to a refusal. Lists and records reload when it changes, as another phone may have changed
 * them.
 */
export const refusals = ref(0)
export function noteRefusal() {
  if (!isRefused) refusals.value++
  isRefused = true
}

export function noteResponse() {
  if (outcome === 'none') outcome = 'answered'
}
export function noteMessage() {
  if (outcome === 'answered') outcome = 'reported'
}
export const isResultShown = () => outcome === 'reported'
