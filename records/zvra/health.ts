/** When a measurement of blood glucose was taken. */
export const [FASTING, AFTER_MEAL, RANDOM] = [1, 2, 3] as const
