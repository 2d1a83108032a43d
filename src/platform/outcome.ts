import { ref } from 'vue'

/**
 * What has happened since the last tap: "done" after a response to a request that changes data, "told" when a message
 * was shown after that. Later network errors aren't shown then, as the user would repeat the action.
 */
let outcome: 'open' | 'done' | 'told' = 'open'
let isRefused = false
for (const touch of ['pointerdown', 'click', 'keydown'])
  document.addEventListener(
    touch,
    () => {
      outcome = 'open'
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

export function noteSuccess() {
  if (outcome === 'open') outcome = 'done'
}
export function noteMessage() {
  if (outcome === 'done') outcome = 'told'
}
export const isSuccessShown = () => outcome === 'told'
