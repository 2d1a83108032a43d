import { ref } from 'vue'

/**
 * What has happened since the last tap: "answered" after a response to a request that changes data, "reported" if a
 * message was shown after that. Then later network errors aren't shown, as the user would repeat the action.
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
 * The number of taps that led to a refusal. Lists and records watch it and reload, as another phone may have changed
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
