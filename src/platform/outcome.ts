import { ref } from 'vue'

/**
 * "answered": the backend has responded to a change since the last tap. "reported": the user has also seen a message
 * about it. Later network errors aren't shown then, as the user would repeat the action.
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
