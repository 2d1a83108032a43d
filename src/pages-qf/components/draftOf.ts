/** Names what a patient has written to a doctor, until the consultation begins. */
export const draftOf = (userId: string, orderType: number) => `consultation ${userId} ${orderType}`
