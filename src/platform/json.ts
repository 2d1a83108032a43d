const NUMBER_FIELD = /"(\w+)"\s*:\s*(\d+|\[[\d\s,]+\])(?=\s*[,}])/g
const ID_NAME = /(id|ids|idlist|\wcode)$/i
const NOT_ID_NAME = /(pa|val)id$/i
/** Numbers with 16 or more digits, which JavaScript may round. */
const LONG_NUMBER = /\d{16}/
const COUNT_FIELD = /"(\w*(?:Num|Count|Level)|num|count|total)"\s*:\s*"(0|[1-9]\d{0,8})"/g
const NULL_FIELD = /"(\w*(?:name|province|city|area|address))"\s*:\s*"null"/gi

/**
 * Parses JSON from a backend. Backends write the same field as a number or a string, so some types are changed:
 *
 * - Ids and region codes become strings, except the id 0, which means "none".
 * - Counts become numbers.
 * - A name or place "null" becomes `null`.
 *
 * Text that isn't JSON is returned unchanged.
 */
export function parseJson(text: string): unknown {
  const normalized = text
    .replace(NUMBER_FIELD, (pair, name: string, value: string) => {
      const isId = (ID_NAME.test(name) && !NOT_ID_NAME.test(name)) || LONG_NUMBER.test(value)
      return isId ? `"${name}":${value.replace(/[1-9]\d*/g, '"$&"')}` : pair
    })
    .replace(COUNT_FIELD, '"$1":$2')
    .replace(NULL_FIELD, '"$1":null')
  try {
    return JSON.parse(normalized)
  } catch {
    return text
  }
}
