/** JSON from outside, without fields that would take the place of what every object can do, like `toString`. */
export const parse = (text: string): unknown =>
  JSON.parse(text, (name, value) => (name in Object.prototype ? undefined : value))
