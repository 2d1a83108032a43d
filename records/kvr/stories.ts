/** Category that contains all folk stories. */
export const ALL_STORIES = '84'
