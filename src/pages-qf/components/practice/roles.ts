/** Whose money a page is about: 1 a doctor's, 2 a nurse's, 3 a folk doctor's, 4 the user's own. */
export const roleTypeOf = (type: unknown): number => ({ hushi: 2, minjian: 3, user: 4 })[String(type)] ?? 1
