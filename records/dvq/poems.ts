/** Kinds of poems: those taught in class, and others. */
export const [IN_CLASS, OUTSIDE] = ['课内', '课外'] as const
