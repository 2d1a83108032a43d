export type Fields = Record<string, unknown>

/** "88.00" */
const AMOUNT = /^\d+\.\d+$/
/**
 * What a person would read in it: fields make texts of numbers, and of nothing; backends write prices in full, and take away
 * spaces around a text.
 */
export const contentOf = (form: object) =>
  JSON.stringify(form, (_, given) => {
    const value = typeof given === 'string' ? given.trim() : given
    if ((value ?? '') === '') return undefined
    return typeof value === 'number' || AMOUNT.test(value) ? String(Number(value)) : value
  })
export const differs = (fields: string[], one: Fields, other: Fields) =>
  fields.some((field) => contentOf({ field: one[field] }) !== contentOf({ field: other[field] }))
