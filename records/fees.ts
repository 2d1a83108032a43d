/** What the check of a real name costs, in cents, and what it would without the discount: pages tell it before it is asked for. */
export const REAL_NAME = { now: 990, before: 1990 }
