/** The kind of folk stories that holds all of them. */
export const ALL_STORIES = '84'
