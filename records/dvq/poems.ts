/** Poems are taught in class, or read outside of it. */
export const [IN_CLASS, OUTSIDE] = ['课内', '课外'] as const
