/** Whether a poem is taught in class or read outside class. */
export const [IN_CLASS, OUTSIDE] = ['课内', '课外'] as const
