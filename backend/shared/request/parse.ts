/** Parses JSON from outside, without fields that would replace built-in ones like `toString`. */
export const parse = (text: string): unknown =>
  JSON.parse(text, (name, value) => (name in Object.prototype ? undefined : value))
