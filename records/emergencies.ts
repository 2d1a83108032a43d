/** Begins answers about health, as not every emergency is recognised. */
export const EMERGENCY_NOTE = '叫不醒、喘不上气、大出血，或者突然很难受，请先拨打 120。'
/** Ends answers to questions that can be about anything. */
export const EMERGENCY_NUMBERS = `${EMERGENCY_NOTE}有人伤害您或家人，请拨打 110。心里难受、撑不下去，请拨打 12356。`
