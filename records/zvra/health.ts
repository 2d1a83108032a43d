/** When blood glucose was measured. */
export const [FASTING, AFTER_MEAL, RANDOM] = [1, 2, 3] as const
