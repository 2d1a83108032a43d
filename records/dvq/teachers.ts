/** States of a teacher's application. */
export const [WAITING, APPROVED, REJECTED] = [0, 1, 2]
