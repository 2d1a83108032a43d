/** The texts that people agree to, as HTML. */
export interface AgreementTexts {
  /** Privacy rules. */
  yinsi: string
  /** User agreement. */
  denglu: string
  /** Partners and what they receive. */
  disanfang: string
  /** The platform's qualifications. */
  guanyu: string
  /** Work agreement of masters. */
  shifu: string
  /** Work agreement of housekeeping. */
  jiazheng: string
}
