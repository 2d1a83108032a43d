/**
 * What the last touch has led to. Once something was done and its user has read so, a line that is lost behind it says
 * nothing: who reads of a failure does it again.
 */
let outcome: 'open' | 'done' | 'told' = 'open'
for (const touch of ['pointerdown', 'click', 'keydown'])
  document.addEventListener(touch, () => (outcome = 'open'), true)

export function noteDone() {
  if (outcome === 'open') outcome = 'done'
}
export function noteTold() {
  if (outcome === 'done') outcome = 'told'
}
export const isDoneAndTold = () => outcome === 'told'
