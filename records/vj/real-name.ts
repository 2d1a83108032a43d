/** What became of a real name that was handed in: while its fee is unpaid, nothing. */
export const [PROVED, CHECKED_NOW] = [1, 2] as const
