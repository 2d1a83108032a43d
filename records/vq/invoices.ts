/** An invoice that a member has asked for. */
export interface ServicesInvoice {
  id: string
  fptt: string
  /** 0 the staff looks at it, 1 issued, 2 refused. */
  status: 0 | 1 | 2
  createTime: string
  /** The issued invoice. */
  htimage: string
  /** Why it was refused. */
  bohuiyuanyin: string
}
