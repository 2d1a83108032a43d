export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}
export interface RecognisedCharacter {
  text: string
  left: number
  right: number
  /** Probability that the character is right, from 0 to 1. */
  certainty: number
}
export interface RecognisedLine extends Box {
  text: string
  characters: RecognisedCharacter[]
  /** Lines side by side have the same number. */
  row: number
  /** Whether characters may be missing at one end, because of a smear or the edge of the picture. */
  isCutOff: boolean
}

/** Stands for a character that can't be read. */
export const UNREAD = '�'
/** Stands for any number in a circle, as they are often misread. */
export const NUMBER_IN_CIRCLE = '◎'
/** Minimum certainty of a character that must be right. */
export const CERTAIN = 0.8

const NUMBER = new RegExp(`[\\d一二两三四五六七八九十百半${UNREAD}]`)
/** Whether no number in a line can be misread, such as the dose of a medicine. */
export const hasCertainNumbers = ({ characters }: RecognisedLine) =>
  characters.every(({ text, certainty }) => certainty >= CERTAIN || !NUMBER.test(text))

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)
/** Whether most text runs up or down. It can often be read, but its rows are mixed up. */
export const isSideways = (lines: RecognisedLine[]) =>
  sum(lines.map(({ top, bottom }) => bottom - top)) > sum(lines.map(({ left, right }) => right - left))
