import { Refusal } from './refusal'

/** Maximum number of values in a JSON text. Parsing more would block other requests. */
const MAX_VALUES = 20_000

/** Parses JSON from outside, without fields that would replace built-in ones like `toString`. */
export function parseJson(text: string): unknown {
  let count = 0
  return JSON.parse(text, (name, value) => {
    if (++count > MAX_VALUES) throw new Refusal('内容太大，无法发送')
    return name in Object.prototype ? undefined : value
  })
}
