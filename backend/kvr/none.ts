/** The code by which this backend says that there is nothing yet. Its refusals have another one. */
export const NONE = 500
