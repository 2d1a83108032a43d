/** What became of an application to teach. */
export const [WAITING, APPROVED, REJECTED] = [0, 1, 2]
